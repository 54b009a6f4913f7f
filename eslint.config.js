import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

const IONIC = {
  name: '@ionic/angular',
  allowTypeImports: true,
  message: "The first screen would load what only others show: import from '@ionic/angular/ion-button' etc.",
};
const TESTES = ['src/**/*.spec.ts', 'src/testes/**'];

/** Files of a floor may not import from the floors named, whatever they need of them has to be handed in. */
function andar(files, proibidos, message) {
  return {
    files,
    ignores: TESTES,
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        { paths: [IONIC], patterns: [{ group: proibidos, message }] },
      ],
    },
  };
}

const TELAS = ['**/pages/**', '**/components/**'];
const SO_A_LISTA = '**/integracoes/integracoes';

export default defineConfig([
  { ignores: ['dist/', 'android/', '.angular/', 'node_modules/', 'coverage/'] },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      '@typescript-eslint/consistent-type-imports': ['error', { fixStyle: 'inline-type-imports' }],
      '@typescript-eslint/no-unused-vars': ['error', { ignoreRestSiblings: true, argsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/no-restricted-imports': ['error', { paths: [IONIC] }],
      '@angular-eslint/component-class-suffix': ['error', { suffixes: ['Component', 'Page'] }],
    },
  },
  // The floors of the app, from the ground up.
  andar(
    ['src/app/public/**/*.ts'],
    ['**/md-*/**'],
    'The shell knows no area: hand it in where the app is put together.',
  ),
  andar(
    ['src/app/md-*/**/*.ts'],
    [SO_A_LISTA],
    'Read the record of the account (IntegracaoDaConta), not the list of ERPs.',
  ),
  andar(
    ['src/app/md-brivalo/{precos,repositories,util,envio,sync,documentos,integracoes/*/repositories}/**/*.ts'],
    [SO_A_LISTA, ...TELAS],
    'Screens know queries and steps, not the other way round.',
  ),
  andar(['src/app/md-brivalo/components/**/*.ts'], [SO_A_LISTA, '**/pages/**'], 'What pages embed knows no page.'),
  andar(
    ['src/app/md-brivalo/{regras,model}/**/*.ts', 'src/app/md-brivalo/integracoes/integracao.ts'],
    [SO_A_LISTA, ...TELAS, '**/repositories/**', '**/util/**', '!**/public/util/**', '**/envio/**', '**/sync/**'],
    'A rule gets its values handed in.',
  ),
  {
    files: ['src/app/md-*/**/*.ts'],
    ignores: [...TESTES, '**/repositories/**', '**/sync/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...['Literal[value=', 'TemplateElement[value.raw='].map((texto) => ({
          selector: `${texto}/^\\s*(SELECT|INSERT INTO|UPDATE|DELETE FROM)\\s/]`,
          message: 'SQL stands in the repositories.',
        })),
      ],
    },
  },
  {
    files: ['src/app/md-*/**/repositories/**/*.ts'],
    ignores: TESTES,
    rules: {
      // A `Trecho` in a plain text would lose its values.
      '@typescript-eslint/no-base-to-string': 'error',
      'no-restricted-syntax': [
        'error',
        {
          selector: 'TemplateElement[value.raw=/it\\.quantidadeComprada\\s*\\*|SUM\\(it\\.quantidadeComprada/]',
          message: 'Some accounts are paid by volume: sums over lines count `colunaUnidades`.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
  },
]);
