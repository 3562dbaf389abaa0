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
  // The browser's own files come first, as in the browser build.
  extensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
};
const define = { __DEV__: 'true' };

// Packages are bundled anew for each run: a kept bundle lacks what a new test imports, and React comes twice.
const cacheDir = join(tmpdir(), `quelvar-vitest-${process.pid}`);
process.on('exit', () => rmSync(cacheDir, { recursive: true, force: true }));

/** Components are compiled as in the build. */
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

/** Only what hangs takes this long, on slow and busy machines too. */
const PACIENCIA = 60_000;
const expect = { poll: { timeout: 10_000 } };

export default defineConfig({
  test: {
    // One after the other, in the order of `groupOrder`, so that browsers don't starve.
    projects: [
      {
        resolve,
        define,
        test: {
          name: 'unit',
          include: ['packages/**/*.test.{ts,tsx}', 'backend/**/*.test.ts'],
          exclude: ['**/*.browser.test.*'],
          sequence: { groupOrder: 0 },
          expect,
        },
      },
      {
        // What only a real browser can tell: its storage, its camera, how a part looks and feels.
        cacheDir,
        plugins: [compiladorDoReact],
        resolve,
        define: { ...define, 'process.env': '{"EXPO_OS":"web"}', global: 'globalThis' },
        optimizeDeps: {
          include: ['react/compiler-runtime'],
          // Expo's packages hold JSX in .js files, import types as values, and have `.web` files.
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
        // The whole app as people see it, against a back-end of its own for each test.
        resolve,
        test: {
          name: 'e2e',
          include: ['e2e/**/*.test.ts'],
          sequence: { groupOrder: 2 },
          expect,
          maxWorkers: Math.max(1, Math.floor(availableParallelism() / 2)),
          testTimeout: PACIENCIA,
          hookTimeout: PACIENCIA,
        },
      },
    ],
  },
});
