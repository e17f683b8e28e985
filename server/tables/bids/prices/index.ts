export * from './carpet.ts';
export * from './proposals.ts';
