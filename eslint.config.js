/*
 * Lints the TypeScript and the templates of the app, and holds the folders below `src/app/` to a
 * layering. `ANDARES` lists the floors, `andarDe` turns a path into the index of its floor, and
 * the rule `andares` compares the index of a file with that of what it imports. The blocks of the
 * config apply in order: where two of them set the same rule for a file, the options of the later
 * one replace those of the earlier.
 */
import { dirname, resolve } from 'node:path';
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

const IONIC = {
  name: '@ionic/angular',
  allowTypeImports: true,
  message: "The first screen would load what only others show: import from '@ionic/angular/ion-button' etc.",
};
/**
 * Tests are left out of the layering and of the rules on SQL, so they may import from any floor.
 */
const TESTES = ['src/**/*.spec.ts', 'src/testes/**'];

/** From the ground up, below `src/app/`. Of a file's places the first one counts. */
const ANDARES = [
  ['esquema'],
  ['public'],
  ['md-brivalo/model', 'md-brivalo/contrato', 'md-brivalo/regras', 'md-cormelo/enum'],
  ['md-brivalo/repositories'],
  ['md-agenda/model', 'md-agenda/repositories', 'md-agenda/fonte', 'md-agenda/util', 'md-agenda/sync'],
  ['md-brivalo/util'],
  ['md-brivalo/precos'],
  ['md-brivalo/documentos'],
  ['md-brivalo/envio', 'md-brivalo/sync'],
  ['md-brivalo/components', 'md-agenda/components/lembrete'],
  ['md-brivalo/pages'],
  ['md-brivalo/integracoes'],
  ['md-brivalo', 'md-agenda', 'md-cormelo', 'md-supervisor'],
];

function andarDe(arquivo) {
  // Windows gives backslashes, while the folders are compared with a slash on either side.
  const caminho = arquivo.replaceAll('\\', '/');
  // Gives -1 for a file on no floor. A file in `md-brivalo/envio` gets 8, though the bare
  // `md-brivalo` of floor 12 contains it too; with that entry further up, it would hide the finer
  // ones below it.
  return ANDARES.findIndex((pastas) => pastas.some((pasta) => caminho.includes(`/src/app/${pasta}/`)));
}

/** A file imports from its own floor and those below. Types are free, and so is what is loaded when it is needed. */
const andares = {
  create(contexto) {
    const andar = andarDe(contexto.filename);
    const confere = ({ source, importKind, exportKind }) => {
      // Passes over files on no floor, exports without a source, packages and `import type`.
      if (andar < 0 || !source?.value.startsWith('.') || importKind === 'type' || exportKind === 'type') return;
      // From `md-brivalo/precos` (6), '../util/x' resolves to floor 5 and passes, while
      // '../pages/x' resolves to 10 and is reported. A target on no floor gives -1 and passes as
      // well.
      if (andarDe(resolve(dirname(contexto.filename), source.value)) <= andar) return;
      contexto.report({ node: source, message: 'That stands on a floor above this one: have it handed in.' });
    };
    // A dynamic `import()` is a node of another type and has no entry here, which is what lets
    // code loaded on demand come from above.
    return { ImportDeclaration: confere, ExportNamedDeclaration: confere, ExportAllDeclaration: confere };
  },
};

/**
 * An object with nothing but `ignores` excludes these folders from the whole config; beside
 * `files`, `ignores` narrows just its own block. The two blocks that set no-restricted-syntax
 * share no file, because the first ignores the repositories, so neither replaces the other.
 */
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
  {
    files: ['src/app/**/*.ts'],
    ignores: TESTES,
    plugins: { casa: { rules: { andares } } },
    rules: { 'casa/andares': 'error' },
  },
  {
    files: ['src/app/md-*/**/*.ts'],
    ignores: TESTES,
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [IONIC],
          patterns: [
            {
              group: ['**/integracoes/integracoes'],
              message: 'Read the record of the account (IntegracaoDaConta), not the list of ERPs.',
            },
          ],
        },
      ],
    },
  },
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
