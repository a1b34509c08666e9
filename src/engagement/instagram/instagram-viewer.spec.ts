/*
 * Checks the viewer with a feed given as JSON text and with none at all. The pictures are data
 * addresses, so loading them needs no network.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { InstagramViewerComponent } from './instagram-viewer.component';

const SQUARE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>';

it('shows three pictures in a row, and leaves out what is gone', async () => {
  const posts = Array.from({ length: 7 }, (_, index) => ({ media_url: SQUARE, caption: `<b>Bottle ${index}</b>` }));
  // The broken picture comes first, so the rows below are right only if the others close its gap.
  const instagram_posts = [{ media_url: 'data:image/png,gone', caption: 'Gone' }, ...posts];
  show(InstagramViewerComponent, {
    instagramData: JSON.stringify({ profile_picture_url: SQUARE, biography: 'Wine & <i>more</i>', instagram_posts }),
  });
  await expect.element(page.getByText('Wine & <i>more</i>')).toBeVisible();
  await expect.element(page.getByRole('img', { name: '<b>Bottle 6</b>' })).toBeVisible();
  // The failure arrives as an event after the first drawing, when there are still eight items.
  await expect.poll(() => page.getByRole('listitem').elements().length).toBe(7);
  const tops = page
    .getByRole('listitem')
    .elements()
    .map((item) => item.getBoundingClientRect().top);
  // Turns each position into the number of its row: seven pictures give three, three and one.
  expect(tops.map((top) => [...new Set(tops)].indexOf(top))).toEqual([0, 0, 0, 1, 1, 1, 2]);
});

it('stands empty without a feed', async () => {
  const { element, settled } = show(InstagramViewerComponent);
  await settled();
  expect(element.querySelectorAll('img, p')).toHaveLength(0);
});
