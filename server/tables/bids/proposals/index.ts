export * from './highlightActions.ts';
export * from './pageBreaks.ts';
export * from './prices.ts';
export * from './sectionActions.ts';
export * from './settings.ts';
