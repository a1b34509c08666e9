import { defineConfig } from 'playwright/test';
import { findBrowser } from '../build/browser';

// Journeys through the running store. Each worker starts a platform of its own, so that carts never meet.
export default defineConfig({
  testDir: '.',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  workers: 4,
  // `npm test` names the journeys that needed a second try.
  retries: 1,
  timeout: 90_000,
  expect: { timeout: 15_000 },
  outputDir: '../test-results',
  reporter: [['list'], ['json', { outputFile: '../node_modules/.cache/reports/journeys.json' }]],
  use: {
    launchOptions: {
      executablePath: findBrowser(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-quic'],
    },
  },
});
