import type { Page } from 'playwright/test';
import type { RunningPlatform } from '../server/app';
import { expect } from './store';

/** Of the sample accounts, and the code of every text message. */
const SECRETS = ['corkscrew-21', '214365'];

/** Notes everything that a page tells others or keeps, and looks for secrets in it. */
export function watchSecrets(page: Page, { platform }: RunningPlatform) {
  const told: string[] = [];
  const tokens: string[] = [];
  page.on('console', (message) => told.push(message.text()));
  page.on('request', (request) => {
    told.push(request.url(), request.headers()['referer'] ?? '');
    if (!request.url().includes('openid_sign_in')) return;
    const { token, accessToken } = request.postDataJSON() as Record<string, string>;
    tokens.push((token ?? accessToken)!);
  });
  return {
    tokens,
    async expectKept() {
      // A sign-in leads away from there.
      await page.waitForURL(({ pathname }) => pathname !== '/login');
      const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
      const cookies = JSON.stringify(await page.context().cookies());
      const all = [...told, kept, cookies, JSON.stringify(platform.statistics)].join('\n');
      for (const secret of [...SECRETS, ...tokens]) expect(all).not.toContain(secret);
    },
  };
}
