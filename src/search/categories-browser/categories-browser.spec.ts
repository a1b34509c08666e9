/*
 * Walks through the category menu in a browser with canned answers and checks both what shows and
 * what the host is told. Opens, closes and choices all go to the one mock `told`, so their order
 * can be compared as well. The steps build on each other: each starts from the menu the last one
 * left.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { recordRequests, refusal, show, success } from '../../core/testing';
import { CategoriesBrowserComponent } from './categories-browser.component';

/**
 * The whole name has to match, in the form shown: "spirits" appears as "Spirits".
 */
const item = (name: string) => page.getByRole('button', { name, exact: true });

it('tells the host what was chosen and the way there, and when a menu opens and closes', async () => {
  const spirits = { title: 'spirits', views: ['spirits'], basic_categories: ['rum & coke'] };
  // Without views there is no address for its entry, which is why "Boxes" is looked up as a button
  // and "Rum & Coke" as a link.
  const gifts = { title: 'gifts', basic_categories: ['boxes'] };
  let answer = success([{ title: 'explore' }, spirits, gifts, { title: 'wine', views: ['wine'] }]);
  // The callback reads `answer` at each request, so a later assignment changes the next reply.
  recordRequests(() => answer);
  const told = vi.fn();
  const { give } = show(CategoriesBrowserComponent, {
    merchantId: 7,
    onSubMenuOpen: () => told('open'),
    onSubMenuClose: () => told('close'),
    onMenuItemClick: told,
  });
  await item('Spirits').click();
  await item('Gifts').click();
  await expect.element(item('Boxes')).toBeVisible();
  await item('Spirits').click();
  await expect.element(item('Boxes')).not.toBeInTheDocument();
  const link = page.getByRole('link', { name: 'Rum & Coke' });
  await expect.element(link).toHaveAttribute('href', '?category=spirits&basic-category=rum+%26+coke');
  told.mockClear();
  await link.click();
  const query = { basic_category: ['rum & coke'] };
  const path = [
    { title: 'spirits', query: { views: ['spirits'] } },
    { title: 'rum & coke', query },
  ];
  expect(told.mock.calls).toEqual([['close'], [{ merchant_id: 7, query, query_path: path }]]);

  told.mockClear();
  await item('Spirits').click();
  await userEvent.keyboard('{Escape}');
  await expect.element(link).not.toBeInTheDocument();
  expect(told.mock.calls).toEqual([['close'], ['open'], ['close']]);

  // The menu from store 7 can still be used, and the choice names store 8, because the id is read
  // at the moment of choosing.
  answer = refusal('Closed');
  give({ merchantId: 8 });
  await item('Wine').click();
  expect(told).toHaveBeenLastCalledWith(expect.objectContaining({ merchant_id: 8, query: { views: ['wine'] } }));
  await expect.element(item('Explore')).not.toBeInTheDocument();
});
