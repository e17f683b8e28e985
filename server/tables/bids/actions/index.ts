export * from './areaLists.ts';
export * from './bidLists.ts';
export * from './bidRecords.ts';
export * from './catalogue.ts';
export * from './express.ts';
export * from './measured.ts';
export * from './panes.ts';
export * from './rooms.ts';
