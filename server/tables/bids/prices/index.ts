export * from './carpet.ts';
export * from './construction.ts';
export * from './disinfecting.ts';
export * from './maid.ts';
export * from './moving.ts';
export * from './proposals.ts';
