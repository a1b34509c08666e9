/*
 * Runs the feed in a browser against recorded requests, checking how batches add up, how a failure
 * is retried and what is said at the end. The answers are served in order, so each click must
 * cause exactly one request.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { ContainersFeedComponent } from './containers-feed.component';

const groups = (...titles: string[]) =>
  titles.map((title) => ({ type: 'vertical_list', params: { title, show_container_title: true } }));

it('grows by a batch at a time: nothing gets lost or comes twice when one fails', async () => {
  openPage();
  // Two groups, a refusal, one group, then an empty batch that ends the feed.
  const answers = [groups('Reds', 'Whites'), undefined, groups('Gins'), []];
  const requests = recordRequests(() => {
    const containers = answers.shift();
    // Counted after the shift: the first answer leaves three, so its cursor is "1"; the third
    // leaves one and gives "3".
    const cursor = String(4 - answers.length);
    return containers ? success({ container: { type: 'vertical_list', containers }, cursor }) : refusal('Not now');
  });
  const { element } = show(ContainersFeedComponent);
  const more = page.getByRole('button', { name: 'Load More' });
  await more.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Not now');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('Gins')).toBeVisible();
  await more.click();
  await expect.element(page.getByText('No more results')).toBeVisible();
  await expect.element(more).not.toBeInTheDocument();
  expect(Array.from(element.querySelectorAll('h2'), (title) => title.textContent.trim())).toEqual([
    'Reds',
    'Whites',
    'Gins',
  ]);
  // The refused request and its retry both send "1", which shows that a failure doesn't move the
  // cursor.
  expect(requests.map(({ body }) => body?.['cursor'])).toEqual(['', '1', '1', '3']);
});

it('says when a store has no groups, also on a page that learns its store later', async () => {
  // Without a store in the configuration nothing can load yet; openPage comes only after the
  // component has settled.
  window.qzGlobalConfig = {};
  recordRequests(() => success({ container: { type: 'vertical_list', containers: [] } }));
  const { settled } = show(ContainersFeedComponent);
  await settled();
  openPage();
  await expect.element(page.getByText('No available groups')).toBeVisible();
});
