export * from './carpet.ts';
export * from './proposals.ts';
export * from './tile.ts';
export * from './window.ts';
