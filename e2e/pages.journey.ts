/*
 * Opens a sample of the pages that the server's areas declare, and makes one test of each. Every
 * page is measured for sideways scrolling at three widths, then searched by axe at the last of
 * them, 1280 px.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import { AREAS } from '../server/areas';
import { expect, test } from './store';

const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');
/**
 * Without samples an area's first path stands for the rest: paths /a and /b give /a. An area
 * without pages adds nothing.
 */
const PAGES = AREAS.flatMap((area) => area.pages ?? []).flatMap(({ paths, samples = paths.slice(0, 1) }) => samples);
const WIDTHS = [360, 768, 1280];

for (const address of PAGES) {
  test(`${address} fits every width and serves everyone`, async ({ page }) => {
    await page.goto(address);
    await page.waitForLoadState('networkidle');

    for (const width of WIDTHS) {
      await page.setViewportSize({ width, height: 800 });
      // Some pages draw another layout for another width.
      const overflow = () => page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth);
      await expect.poll(overflow, { message: `sideways scrolling at ${width} px` }).toBeLessThanOrEqual(0);
    }

    // Evaluating the library's source defines window.axe, which the next call needs.
    await page.evaluate(axe);
    const { violations } = await page.evaluate(() =>
      (window as unknown as { axe: { run(options: object): Promise<AxeResults> } }).axe.run({
        // These two have to be asked for.
        rules: { 'label-content-name-mismatch': { enabled: true }, 'target-size': { enabled: true } },
      }),
    );
    // Screen readers find their way by the headings.
    const serious = violations
      .filter(({ id, impact }) => impact === 'serious' || impact === 'critical' || id.includes('heading'))
      .map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(' | ')}`);
    expect(serious).toEqual([]);
  });
}
