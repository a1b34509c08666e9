/*
 * Checks in a browser that the sort orders work in both places that offer them: a drop-down list
 * of links, and labelled choices among the filter titles in the phone app. Each test opens a page
 * with its query or settings before it shows a component, because the starting order comes from
 * there.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPage, show } from '../../core/testing';
import type { SortChoice } from './filter-records';
import { FilterTitlesComponent } from './filter-titles.component';
import { SortBySectionComponent } from './sort-by-section.component';

it('opens a list of orders, each a link to the first page of the same results, and closes it by a click elsewhere', async () => {
  openPage({}, '?qz-query=red%20wine&order=name%20asc&skip=18');
  show(SortBySectionComponent);
  const button = page.getByRole('button', { name: /^Sort By/ });
  await expect.element(button).toHaveTextContent('Name: A to Z');
  await button.click();
  const cheapest = page.getByRole('link', { name: 'Price: Low to High' });
  await expect.element(cheapest).toBeVisible();
  // The skip=18 of the opened page is gone, since a place in the old order means nothing in the
  // new one, while the searched words stay.
  expect(new URL((cheapest.element() as HTMLAnchorElement).href).search).toBe('?qz-query=red+wine&order=price+asc');

  const elsewhere = document.body.appendChild(document.createElement('button'));
  // The click stops at its own button, so a listener that waits for it to bubble up to the
  // document would not hear it. The list has to close all the same.
  elsewhere.onclick = (event) => event.stopPropagation();
  elsewhere.click();
  elsewhere.remove();
  await expect.element(cheapest).not.toBeInTheDocument();
});

it('is chosen from by arrow keys, as the field that it looks like, while the page beneath stays where it is', async () => {
  openPage({}, '?order=name%20asc');
  const { element, settled } = show(SortBySectionComponent);
  // Makes the page long enough to scroll. On a short page scrollY would stay 0 whatever the arrow
  // keys did.
  element.style.marginBottom = '3000px';
  await expect.element(page.getByRole('button', { name: /^Sort By/ })).toBeVisible();
  await userEvent.tab();
  const [trending, up, down] = ['Trending', 'Name: A to Z', 'Name: Z to A'];
  // The first ArrowDown lands on the order in force, not on the one after it. The third ArrowUp
  // stays on Trending, as the list does not wrap round. After Escape the focused element reads
  // "Name: A to Z" again, so moving the focus has chosen nothing.
  for (const [key, focused] of [
    ['ArrowDown', up],
    ['ArrowDown', down],
    ['ArrowUp', up],
    ['ArrowUp', trending],
    ['ArrowUp', trending],
    ['Escape', up],
  ]) {
    await userEvent.keyboard(`{${key}}`);
    await settled();
    await expect.poll(() => document.activeElement!.textContent.trim()).toBe(focused);
  }
  expect(window.scrollY).toBe(0);
});

it('hands the order to the phone app, which keeps it for the next view', async () => {
  openPage({ isMobileApp: true });
  const chosen: SortChoice[] = [];
  const first = show(FilterTitlesComponent, { notifyFilterSelected: (choice) => chosen.push(choice) });
  await page.getByLabelText('Name: A to Z').click();
  await page.getByLabelText('Trending').click();
  await expect.element(page.getByLabelText('Name: A to Z')).not.toBeChecked();
  first.remove();

  // A new component without inputs: that Trending is checked can only come from state that
  // outlives the first one.
  show(FilterTitlesComponent);
  await expect.element(page.getByLabelText('Trending')).toBeChecked();
  expect(chosen.map(({ query, active }) => [query.order, active])).toEqual([
    ['name asc', true],
    ['', true],
  ]);
});
