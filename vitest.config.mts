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

export default defineConfig({
  test: {
    projects: [
      {
        resolve,
        define,
        test: {
          name: 'unit',
          include: ['packages/**/*.test.{ts,tsx}', 'backend/**/*.test.ts'],
          exclude: ['**/*.browser.test.*'],
        },
      },
      {
        // What only a real browser can tell: its storage, its camera, how a part looks and feels.
        resolve,
        define: { ...define, 'process.env': '{}' },
        test: {
          name: 'browser',
          include: ['packages/**/*.browser.test.{ts,tsx}'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
    ],
  },
});
