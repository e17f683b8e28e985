export * from './areaLists.ts';
export * from './areaOptions.ts';
export * from './areaTasks.ts';
export * from './bidLists.ts';
export * from './bidRecords.ts';
export * from './catalogue.ts';
export * from './measured.ts';
