import { availableParallelism } from 'node:os';
import { defineConfig } from 'playwright/test';
import { findBrowser } from '../build/browser';

// Journeys through the running store. Each worker starts a platform of its own, so that carts never meet.
export default defineConfig({
  testDir: '.',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  // On fewer cores, side by side only means that each waits for the others until its time is up.
  workers: Math.min(4, availableParallelism()),
  // `npm test` names the journeys that needed a second try.
  retries: 1,
  timeout: 90_000,
  expect: { timeout: 20_000 },
  outputDir: '../test-results',
  reporter: [['list'], ['json', { outputFile: '../node_modules/.cache/reports/journeys.json' }]],
  use: {
    // Else whatever never comes takes all the time of its journey, which then can't say what it waited for.
    actionTimeout: 20_000,
    navigationTimeout: 40_000,
    launchOptions: {
      executablePath: findBrowser(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-quic'],
    },
  },
});
