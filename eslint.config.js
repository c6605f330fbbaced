/*
 * Sets the lint rules for the TypeScript files and for the Angular templates, and keeps the source
 * folders from importing against their order. The table of folders is turned into one block of
 * rules per folder, on top of the blocks for all files. Where several blocks match a file, the
 * later one decides a rule, so the order of the blocks matters.
 */
import eslint from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/** Folders point one way: view → ui, services → core, platform. */
const folderMayNotImport = {
  'src/core': ['services', 'ui', 'view'],
  'src/platform': ['services', 'ui', 'view'],
  'src/services': ['ui', 'view'],
  'src/ui': ['view'],
};

/**
 * These names are matched exactly: `echarts` is refused while `echarts/core` passes.
 */
const wholeLibraries = [
  {
    name: '@ionic/angular',
    message: 'Import each piece from its own path, such as @ionic/angular/ion-button.',
  },
  { name: '@ionic/core', message: 'Import each piece from its own path, such as @ionic/angular/ion-button.' },
  { name: 'echarts', message: 'Import only the chart modules in use, from echarts/core and its neighbours.' },
];

/**
 * A later block replaces the options of a rule and does not add to them. Each folder's block
 * therefore has to name the whole libraries again, or they would be allowed there.
 */
const restrictedImports = (patterns = []) => ({
  'no-restricted-imports': ['error', { paths: wholeLibraries, patterns }],
});

const mayNotDependOn = (folder, others) => `${folder} must not depend on ${others.join(', ')}.`;

/** `Timers` end with their page and their session. */
const noLooseTimers = ['setTimeout', 'setInterval'].map((name) => ({
  name,
  message: 'Use the timers of the page, or `new Timers()`: they end with what started them.',
}));

/**
 * The folder blocks come last, so that their import rule wins over the general one.
 * `no-restricted-imports` sees only import and export statements, so a selector catches `import()`
 * with a fixed path as well, such as one with `/view/` in it under `src/ui`.
 */
export default defineConfig(
  { ignores: ['dist/', '.angular/', 'test-results/', 'playwright-report/'] },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, tseslint.configs.recommended],
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      eqeqeq: ['error', 'always'],
      'no-empty-pattern': ['error', { allowObjectPatternsAsParameters: true }],
      ...restrictedImports(),
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: ['app', 'page'], style: 'kebab-case' },
      ],
      '@angular-eslint/directive-selector': [
        'error',
        { type: 'attribute', prefix: 'app', style: 'camelCase' },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/label-has-associated-control': [
        'error',
        { controlComponents: ['app-toggle'] },
      ],
    },
  },
  {
    files: ['src/services/**/*.ts', 'src/ui/**/*.ts', 'src/view/**/*.ts'],
    ignores: ['**/*.spec.ts', 'src/view/parts/**'],
    rules: { 'no-restricted-globals': ['error', ...noLooseTimers] },
  },
  ...Object.entries(folderMayNotImport).map(([folder, others]) => ({
    files: [`${folder}/**/*.ts`],
    // Both put together what the folders hold.
    ignores: ['src/core/pages.ts', 'src/core/app.component.ts'],
    rules: {
      ...restrictedImports([
        { group: others.map((other) => `**/${other}/**`), message: mayNotDependOn(folder, others) },
      ]),
      'no-restricted-syntax': [
        'error',
        {
          // A selector takes no slash in its patterns.
          selector: `ImportExpression[source.value=/\\x2f(${others.join('|')})\\x2f/]`,
          message: mayNotDependOn(folder, others),
        },
      ],
    },
  })),
);
