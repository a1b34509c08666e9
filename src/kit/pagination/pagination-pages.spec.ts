/*
 * Checks the row of page links twice: as plain data, where the result of paginationLinks is
 * written out as one line of text, and as rendered links, by their addresses, current mark and
 * output.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, show } from '../../core/testing';
import { paginationLinks } from './pagination-links';
import { PaginationPagesComponent } from './pagination-pages.component';

it.each([
  ['1 2 … 10 >', 10, 0],
  ['< 1 2 3 … 10 >', 10, 1],
  ['< 1 … 4 5 6 … 10 >', 10, 4],
  ['< 1 … 9 10 >', 10, 8],
  ['< 1 … 9 10', 10, 9],
  ['< 2 3', 3, 2],
  ['1 2 >', 2, 0],
  ['1', 1, 0],
  ['', 0, 0],
  ['< 1 … 3 4 5 … >', 5, 3, true],
  ['1 2 … >', 2, 0, true],
])('shows "%s"', (row, pages, current, isOpenEnded = false) => {
  const signs: Record<string, string> = { 'previous-page': '<', 'next-page': '>' };
  const links = paginationLinks({ pages, current, isOpenEnded });
  // Pages count from zero, so page 4 prints as 5; an entry without a link is a gap.
  expect(links.map((link) => (link ? (signs[link.name] ?? link.page + 1) : '…')).join(' ')).toBe(row);
});

it('links each page by its first record, and tells the host which one was chosen', async () => {
  openPage({}, '?brands=A%20%26%20B&skip=36');
  const pageChanged = vi.fn();
  // 72 records at 18 a page make four pages, and skip=36 is page 2 from zero, shown as Page 3.
  const place = { maxCount: 72, limit: 18, pageNumber: 2, pageMultiplier: 18, urlParamKey: 'skip' };
  show(PaginationPagesComponent, { ...place, pageChanged });

  const link = (name: string) => page.getByRole('link', { name, exact: true });
  await expect.element(link('Page 3')).toHaveAttribute('aria-current', 'page');
  const query = (name: string) => new URL((link(name).element() as HTMLAnchorElement).href).search;
  // The first page needs no skip, and the foreign parameter survives.
  expect([query('Page 1'), query('Next page')]).toEqual(['?brands=A+%26+B', '?brands=A+%26+B&skip=54']);
  await link('Next page').click();
  expect(pageChanged.mock.calls).toEqual([[3]]);
  // Choosing only emits: the address keeps its old skip.
  expect(window.location.search).toContain('skip=36');
});
