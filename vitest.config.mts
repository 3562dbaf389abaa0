import { rmSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { transformAsync } from '@babel/core';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findChromium } from './scripts/chromium.mjs';

const resolve = {
  alias: [
    { find: /^#\//, replacement: `${import.meta.dirname}/packages/` },
    { find: /^react-native$/, replacement: 'react-native-web' },
  ],
  // Prefer the browser's files, as in the browser build.
  extensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
};
const define = { __DEV__: 'true' };

// Bundle the packages anew for each run. A bundle from an earlier run may lack what a new test imports, and then
// React would be loaded twice.
const cacheDir = join(tmpdir(), `quelvar-vitest-${process.pid}`);
process.on('exit', () => rmSync(cacheDir, { recursive: true, force: true }));

/** Compiles the components with the React Compiler, as the build does. */
const compiladorDoReact = {
  name: 'react-compiler',
  enforce: 'pre' as const,
  transform: {
    filter: { id: /\/packages\/.*(?<!\.test)\.tsx$/ },
    handler: (code: string, filename: string) =>
      transformAsync(code, {
        filename,
        configFile: false,
        babelrc: false,
        parserOpts: { plugins: ['typescript', 'jsx'] },
        plugins: [['babel-plugin-react-compiler', { panicThreshold: 'all_errors' }]],
        sourceMaps: true,
      }),
  },
};

/**
 * Milliseconds until a test fails. It is so much that only tests which hang reach it, even on slow and busy machines.
 */
const PACIENCIA = 60_000;
const expect = { poll: { timeout: 10_000 } };

export default defineConfig({
  test: {
    // Show what tests print only if they fail.
    silent: 'passed-only',
    // The kinds of tests run one after the other, in the order of `groupOrder`, so that the browsers
    // get enough of the processor.
    projects: [
      {
        resolve,
        define,
        test: {
          name: 'unit',
          include: ['packages/**/*.test.{ts,tsx}', 'backend/**/*.test.ts'],
          exclude: ['**/*.browser.test.*'],
          sequence: { groupOrder: 0 },
          setupFiles: 'vitest.setup.ts',
          expect,
          testTimeout: PACIENCIA,
        },
      },
      {
        // Tests that need a real browser, such as for its storage, its camera, or the look of components.
        cacheDir,
        plugins: [compiladorDoReact],
        resolve,
        define: { ...define, 'process.env': '{"EXPO_OS":"web"}', global: 'globalThis' },
        optimizeDeps: {
          include: ['react/compiler-runtime'],
          // Expo's packages contain JSX in .js files, import types as values, and have `.web` files.
          rolldownOptions: {
            moduleTypes: { '.js': 'jsx' },
            shimMissingExports: true,
            resolve: { extensions: resolve.extensions },
          },
        },
        test: {
          name: 'browser',
          include: ['packages/**/*.browser.test.{ts,tsx}'],
          sequence: { groupOrder: 1 },
          setupFiles: 'vitest.setup.ts',
          expect,
          testTimeout: PACIENCIA,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
      {
        // Tests of the phones' own code, on a made-up phone.
        resolve,
        test: {
          name: 'phone',
          include: ['phone/**/*.test.ts'],
          sequence: { groupOrder: 2 },
          testTimeout: PACIENCIA,
        },
      },
      {
        // Tests of the whole built app. Each has a back-end of its own.
        resolve,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          sequence: { groupOrder: 3 },
          expect,
          maxWorkers: Math.max(1, Math.floor(availableParallelism() / 2)),
          testTimeout: PACIENCIA,
          hookTimeout: PACIENCIA,
        },
      },
    ],
  },
});
