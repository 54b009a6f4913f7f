import { defineConfig } from 'vitest/config';

// Many tests provoke failures that the app logs. Only those of a test that fails tell something.
export default defineConfig({ test: { silent: 'passed-only' } });
