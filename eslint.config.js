/*
 * Sets the lint rules for the TypeScript sources and Angular templates, and guards the layers of
 * the source folders. The borders are import patterns built from folder names: shared may use none
 * of the other listed folders, core and sdk only shared, screens also core, and features reach
 * each other through an index. Other rules keep heavy framework parts out of the first chunk.
 */
import angular from 'angular-eslint';
import prettier from 'eslint-config-prettier';
import { defineConfig } from 'eslint/config';
import typescript from 'typescript-eslint';

/**
 * Each name is a folder under src and serves twice: it gets a border of its own and is forbidden
 * to the lower layers. A new feature that is missing here is held by neither.
 */
const FEATURES = ['product', 'locations', 'checkout', 'payments', 'account', 'content', 'widgets', 'mobile', 'frames'];

/** Forbids a room of the house to import from others, by the folder names in the import path. */
const border = (files, rooms, message) => ({
  files: [`src/${files}/**/*.ts`],
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ regex: `^(\\.\\./)+(${rooms.join('|')})/`, message }, { group: ['lodash', 'lodash/*'] }] },
    ],
  },
});

/**
 * The feature's own name is left out of its pattern. For a file in account, '../checkout/index'
 * passes, while '../checkout/cart' or a bare '../checkout/' path to any other file is refused.
 */
const featureBorders = FEATURES.map((feature) => ({
  files: [`src/${feature}/**/*.ts`],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            regex: `^(\\.\\./)+(${FEATURES.filter((other) => other !== feature).join('|')})/(?!index$)`,
            message: 'Another feature is reached only through its index.ts.',
          },
          { regex: '^(\\.\\./)+sdk/', message: 'Features know core and shared, not the SDK.' },
        ],
      },
    ],
  },
}));

/**
 * Order matters, since a later entry replaces the same rule of an earlier one for the files both
 * match. The exception for the element table and the start files must therefore follow the border
 * of core, and prettier comes last to switch off rules about formatting.
 */
export default defineConfig(
  { ignores: ['dist/**', '**/*.js', '!eslint.config.js'] },
  {
    files: ['**/*.ts'],
    extends: [typescript.configs.recommended, typescript.configs.stylistic, angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'qz', style: 'kebab-case' }],
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
      '@typescript-eslint/no-non-null-assertion': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'max-lines': ['error', { max: 400, skipBlankLines: true, skipComments: true }],
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'ImportDeclaration[source.value="@angular/common"] ImportSpecifier[imported.name=/^(Currency|Date|Decimal|Percent|TitleCase)Pipe$/]',
          message: "Its locale data go into the first chunk: use core/display or the browser's Intl.",
        },
        {
          selector: 'ImportSpecifier[imported.name="DomSanitizer"]',
          message: 'It goes into the first chunk: use SafeHtmlDirective.',
        },
      ],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/elements-content': ['error', { allowList: ['safeHtml'] }],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'BoundAttribute[name="innerHTML"]',
          message: "It puts the framework's cleaner into the first chunk: use [safeHtml].",
        },
      ],
    },
  },
  border('shared', ['core', 'screens', 'sdk', ...FEATURES], 'shared/ knows nobody.'),
  border('core', ['screens', 'sdk', ...FEATURES], 'core/ knows only shared/.'),
  border('screens', ['sdk', ...FEATURES], 'screens/ knows only core/ and shared/.'),
  border('sdk', ['core', 'screens', ...FEATURES], 'sdk/ knows only shared/.'),
  ...featureBorders,
  { files: ['src/core/elements/element-table.ts', 'src/core/start/*.ts'], rules: { 'no-restricted-imports': 'off' } },
  prettier,
);
