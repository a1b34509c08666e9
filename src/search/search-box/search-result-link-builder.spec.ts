/*
 * Checks the addresses that the builder makes from a server's suggestions, without any component
 * or browser event. One part goes through what a keyword can stand for, the other through the
 * limit, order and tags of the products.
 */
import { expect, it } from 'vitest';
import type { KeywordRecord } from '../../core/rest/answers/catalogue-answers';
import { SearchResultLinkBuilder } from './search-result-link-builder';

// Of several categories or property values only the first is used: `Beer` and `Italy` appear in no
// address. Names are encoded as well as values, so `color#` becomes `color%23`.
it.each<[string, KeywordRecord, string]>([
  ['a category', { params: { basic_category: ['Beer & Cider', 'Beer'] } }, '/shop?basic-category=Beer%20%26%20Cider'],
  ['a brand', { type: 'keyword', params: { brand: { name: 'Smith & Sons' } } }, '/shop?brands=Smith%20%26%20Sons'],
  [
    'properties',
    { params: { additional_properties: { country: ['France', 'Italy'], 'color#': ['Red'] } } },
    '/shop?country=France&color%23=Red',
  ],
  ['nothing that it knows', { name: 'oak', params: {} }, '/shop?qz-query=oak'],
])('leads a keyword for %s to the shop page', (_, keyword, url) => {
  const [row] = new SearchResultLinkBuilder('/shop', { keywords: [keyword] }).process();
  expect(row!.url).toBe(url);
  // Only the brand gets its type from the builder; the other keywords here keep what they came
  // with.
  expect(row!.type).toBe(keyword.params!.brand ? 'brand' : undefined);
});

it('puts at most five products below the keywords, each with links for what it is', () => {
  const products = Array.from({ length: 8 }, (_, id) => ({
    id,
    name: `Wine ${id}`,
    product_url_path: `/product/wine/${id}`,
    basic_category: ['red'],
    additional_properties: { varietal: 'Pinot & more' },
  }));
  // The empty shop page makes the tags fall back to `/shop/`, with its slash. Eight products go in
  // and five come out.
  const rows = new SearchResultLinkBuilder('', { keywords: [{ name: 'Pinot', type: 'keyword' }], products }).process();
  expect(rows.map(({ type }) => type)).toEqual(['keyword', ...Array(5).fill('product')]);
  expect(rows[1]).toMatchObject({
    url: `${location.origin}/shop/product/wine/0`,
    tags: [
      { name: 'red', url: '/shop/?qz-query=red' },
      { name: 'Pinot & more', url: '/shop/?qz-query=Pinot%20%26%20more' },
    ],
  });
});
