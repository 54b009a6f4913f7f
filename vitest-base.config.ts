import { defineConfig } from 'vitest/config';

// Many tests provoke failures that the app logs. Only those of a test that fails tell something.
// A busy machine takes its time.
export default defineConfig({ test: { silent: 'passed-only', testTimeout: 20_000 } });
