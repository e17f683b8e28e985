export * from './carpet.ts';
export * from './maid.ts';
export * from './moving.ts';
export * from './proposals.ts';
