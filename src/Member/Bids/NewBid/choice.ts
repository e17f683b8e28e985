/** A row of a drop-down, whatever the server calls its fields. */
export interface Choice {
  id: string;
  name: string;
}
