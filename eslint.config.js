/*
 * Tells ESLint which rules hold in which folders, as a list of entries matched by file pattern. A
 * file takes the rules of every entry that matches it, and where two set the same rule, the later
 * one wins. All TypeScript gets the general rules, which read types through the project service;
 * src/ adds Angular's and the project's own import rule, and HTML templates have their own sets.
 */
import angular from 'angular-eslint';
import importX from 'eslint-plugin-import-x';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import tseslint from 'typescript-eslint';
import importDirection from './scripts/importDirection.js';

export default tseslint.config(
  {
    ignores: [
      'dist/',
      '.angular/',
      'node_modules/',
      'test-results/',
      'playwright-report/',
      'android/',
      'ios/',
      '**/*.js',
      '**/*.mjs',
    ],
  },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    plugins: { 'import-x': importX, local: { rules: { 'import-direction': importDirection } } },
    settings: {
      // Without these two the check for cycles looks into no TypeScript file, and so never finds one.
      'import-x/extensions': ['.ts'],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'] },
      'import-x/resolver-next': [createTypeScriptImportResolver({ project: ['tsconfig.app.json'] })],
    },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // A circle through `import()` is none while files load: the dialog service fetches dialogs that use it.
      'import-x/no-cycle': ['error', { ignoreExternal: true, allowUnsafeDynamicCyclicDependency: true }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'max-lines': ['error', { max: 400, skipBlankLines: true, skipComments: true }],
      'no-restricted-syntax': [
        'error',
        {
          selector:
            ':matches(ObjectExpression, ArrayExpression) > SpreadElement > :matches(ObjectExpression, ArrayExpression, TSAsExpression[expression.type=/^(Object|Array)Expression$/])',
          message: 'Write its entries out: in a spread literal nobody notices a misspelt property.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      'local/import-direction': 'error',
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/directive-class-suffix': 'off',
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'sv', style: 'kebab-case' }],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: 'sv', style: 'camelCase' },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    ignores: ['src/common/Navigation/**', '**/*.test.ts', '**/testing/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          name: '@uirouter/angular',
          importNames: ['StateService'],
          message: 'It takes any text for a state. HistoryService and CurrentScreen take a StateName.',
        },
      ],
    },
  },
  {
    // Tables of states, demo data and constants are long lists, not long stories.
    files: ['src/wiring/**/*.ts', 'server/demo/**/*.ts', 'server/tables/**/*.ts'],
    rules: { 'max-lines': 'off' },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
