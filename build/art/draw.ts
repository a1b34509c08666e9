/*
 * Loads each category picture into a browser page, measures its shapes there, and writes it to the
 * images folder with its view shifted so that they sit in the middle. The pictures share one page
 * and take turns.
 */
import { mkdir, writeFile } from 'node:fs/promises';
import { chromium } from 'playwright';
import { findBrowser } from '../browser';
import { CATEGORY_PICTURES } from './category-pictures';
import { picture } from './line-kit';

/** Draws the category pictures anew: `npx tsx build/art/draw.ts`. The browser measures them and makes the one PNG. */
const FOLDER = 'src/images';
const PNG = 'combo';

await mkdir(FOLDER, { recursive: true });
const browser = await chromium.launch({ executablePath: findBrowser() });
const page = await browser.newPage({ viewport: { width: 600, height: 800 } });
for (const [name, content] of Object.entries(CATEGORY_PICTURES)) {
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${picture(content)}`);
  const middle = await page.evaluate(() => {
    // The box leaves out the width of the outlines.
    const { x, y, width, height } = document.querySelector('g')!.getBBox();
    return [x + width / 2, y + height / 2] as const;
  });
  // A middle at 310, 420 moves the view's corner to 10, 20, whose centre is that same point.
  const centred = picture(content, middle[0] - 300, middle[1] - 400);
  const file = `${FOLDER}/default_${name.replaceAll('-', '_')}_image`;
  if (name === PNG) {
    await page.setContent(`<style>body{margin:0}svg{display:block}</style>${centred}`);
    // The viewport has the picture's size, so the shot needs no cropping; its background stays
    // transparent.
    await page.screenshot({ path: `${file}.png`, omitBackground: true });
  } else await writeFile(`${file}.svg`, centred);
}
await browser.close();
