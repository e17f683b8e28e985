export * from './carpet.ts';
export * from './janitorial.ts';
export * from './proposals.ts';
