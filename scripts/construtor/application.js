import { createBuilder } from '@angular-devkit/architect';
import { buildApplication } from '@angular/build';

/**
 * Angular replaces `{ ...row }` by helpers, against a fault that browsers no longer have. They take five times as long, and
 * lists copy thousands of rows.
 */
const copiasDoNavegador = {
  name: 'copias-do-navegador',
  setup({ initialOptions }) {
    initialOptions.supported = { ...initialOptions.supported, 'object-rest-spread': true };
  },
};

export default createBuilder(async function* (opcoes, context) {
  const completas = await context.validateOptions(opcoes, '@angular/build:application');
  yield* buildApplication(completas, context, { codePlugins: [copiasDoNavegador] });
});
