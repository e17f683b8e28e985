export const TICKET = {
  /** What stands above and below the box of a ticket's comment, in pixels. The box takes half of the rest. */
  WORKTYPES_HEIGHT_ADJUST: 140,
} as const;
