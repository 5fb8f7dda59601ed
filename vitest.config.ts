/*
 * Sorts the tests into three projects that share the app's own Vite settings, so aliases, defined
 * constants and plugins apply to tests too. Folder and extension decide where a test runs: under
 * src, a name ending in .test.ts runs in Node and one ending in .test.tsx in headless Chromium.
 * Those under tests run in Node, in a later group.
 */
import { playwright } from '@vitest/browser-playwright';
import { defineConfig, mergeConfig } from 'vitest/config';
import { findChromium } from './scripts/chromium.js';
import base from './vite.config.ts';

/**
 * The base has to stay a plain object, since mergeConfig throws when given a config function. With
 * extends, each project starts from these shared values and its own win: journeys poll for 30
 * seconds instead of 8. A retry count of 2 means up to three runs of a failing test.
 */
export default mergeConfig(
  base,
  defineConfig({
    test: {
      reporters: ['default', './scripts/closing-line.ts'],
      // A busy machine is slow, not wrong.
      expect: { poll: { timeout: 8000 } },
      testTimeout: 20_000,
      retry: process.env.CI ? 2 : 1,
      projects: [
        {
          extends: true,
          test: {
            name: 'modules',
            environment: 'node',
            include: ['src/**/*.test.ts', 'house/**/*.test.ts', 'scripts/**/*.test.ts'],
            setupFiles: ['./tests/node-setup.ts'],
          },
        },
        {
          extends: true,
          // All packages are prepared before the first test: one found later would reload the page of a running one.
          optimizeDeps: {
            entries: ['src/**/*.{ts,tsx}'],
            include: ['react/jsx-dev-runtime', 'react-dom/client', 'vitest-browser-react'],
          },
          test: {
            name: 'elements',
            include: ['src/**/*.test.tsx'],
            setupFiles: ['./tests/element-setup.ts'],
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
          extends: true,
          test: {
            name: 'journeys',
            environment: 'node',
            include: ['tests/**/*.test.ts'],
            globalSetup: ['./tests/build-app.ts'],
            setupFiles: ['./tests/node-setup.ts'],
            expect: { poll: { timeout: 30_000 } },
            testTimeout: 120_000,
            hookTimeout: 60_000,
            maxWorkers: 3,
            // After the others: a busy machine would make them wait.
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }),
);
