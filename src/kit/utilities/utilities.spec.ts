/*
 * Checks the kit's helpers through what they export: address parameters, shortened lists, CSV
 * downloads, labels, money and invoice addresses. The fragment cases change the page's own
 * fragment, and the CSV case listens on the shared document. That is why each fragment row sets
 * its starting value first, and the CSV test takes its listener and its spy away again.
 */
import { describe, expect, it, vi } from 'vitest';
import { CsvUtil } from './csv-util';
import { InvoicePdfUtil } from './invoice-pdf-util';
import { limitWithNumber } from './limit-with-number';
import { MoneyUtil } from './money-util';
import { StringUtil } from './string-util';
import { UrlHashUtil } from './url-hash-util';

describe('UrlHashUtil', () => {
  it('reads parameters undecoded, also those named like members of every record', () => {
    const text = '/shop?min_price=10&min_price=20&qz-query=red%20wine&constructor=1&a=b=c';
    expect(UrlHashUtil.getUrlParamsArray(text)['min_price']).toEqual(['10', '20']);
    expect({ ...UrlHashUtil.getUrlParams(text) }).toEqual({
      min_price: '20',
      'qz-query': 'red%20wine',
      constructor: '1',
      a: 'b=c',
    });
    expect(Object.keys(UrlHashUtil.getUrlParams('/shop?a=1'))).toEqual(['a']);
    expect(UrlHashUtil.getQueryStringParam('qz-query', text)).toBe('red%20wine');
  });

  // `$&5` has to arrive literally, though `String.replace` would read `$&` in a replacement text
  // as the match. Removing `k` must spare `kind`, which begins alike. A missing parameter is
  // appended by `addQueryStringParam`, but `setLocationHashParam` leaves the fragment alone.
  it.each<[before: string, change: () => void, after: string]>([
    ['#/w?k=1&j=2', () => UrlHashUtil.addQueryStringParam('k', '$&5'), '#/w?k=$&5&j=2'],
    ['#/w', () => UrlHashUtil.addQueryStringParam('k', 5), '#/w&k=5'],
    ['#/w?kind=1&k=2', () => UrlHashUtil.removeQueryStringParam('k'), '#/w?kind=1'],
    ['#k=5', () => UrlHashUtil.removeQueryStringParam('k'), '#!'],
    ['#/w?k=1', () => UrlHashUtil.setLocationHashParam('k', { k: { a: 1 } }), '#/w?k=%7B%22a%22:1%7D'],
    ['#/w?j=1', () => UrlHashUtil.setLocationHashParam('k', { k: 1 }), '#/w?j=1'],
  ])('changes the fragment %s', (before, change, after) => {
    UrlHashUtil.setLocationHash(before);
    change();
    expect(UrlHashUtil.getLocationHash()).toBe(after);
  });
});

it('says how many entries a shortened list has besides', () => {
  const list = ['a', 'b', 'c', 'd', 'e'];
  // A limit of 3 leaves 2 of the 5 entries for the brackets, 0 leaves all 5, and a limit equal to
  // the length adds no brackets.
  const shown = [3, 0, 5].map((limit) => limitWithNumber(list, limit).join(' '));
  expect(shown).toEqual(['a b c (2)', '(5)', 'a b c d e']);
});

it('offers rows as a CSV file in which nothing runs', async () => {
  const saved: string[] = [];
  const save = (event: Event) => {
    event.preventDefault();
    saved.push((event.target as HTMLAnchorElement).download);
  };
  document.addEventListener('click', save);
  // The spy still calls the real function and only records the blob, whose content could not be
  // read from the link.
  const file = vi.spyOn(URL, 'createObjectURL');
  const data = [
    { name: 'Red, dry', price: 5 },
    { name: '=HYPERLINK("x")', price: '-12.50', note: 'é' },
  ];
  await CsvUtil.downloadCsv({ data, fileName: 'wines.csv' });
  await CsvUtil.downloadCsv({ data: [], fileName: 'none.csv' });
  document.removeEventListener('click', save);
  expect(saved).toEqual(['wines.csv', 'none.csv']);
  // The columns are those of both records, so the first row ends in an empty `note`. The formula
  // gets an apostrophe in front, while `-12.50` passes unchanged as an amount.
  const lines = ['name,price,note', '"Red, dry",5,', `"'=HYPERLINK(""x"")",-12.50,é`];
  // `Blob.text()` drops the byte order mark when it decodes, so the expected text has none.
  expect(await (file.mock.calls[0]![0] as Blob).text()).toBe(lines.join('\r\n'));
  file.mockRestore();
});

it('turns keys into labels, and money into numbers', () => {
  expect(['ready_for_pickup', 'a', undefined].map((text) => StringUtil.toTitleCase(text))).toEqual([
    'Ready for pickup',
    'a',
    '',
  ]);
  expect(StringUtil.titlize('DELIVERY')).toBe('Delivery');
  expect(StringUtil.camelToTitle('fulfillmentPolicy')).toBe('Fulfillment Policy');
  // One or two digits after the last comma make it a decimal point; the three in `1,250` make it a
  // separator that is dropped.
  const amounts = ['$1,250.50', '1,250', '12,50', undefined].map(MoneyUtil.formatMoneyToValidNumber);
  expect(amounts).toEqual([1250.5, 1250, 12.5, NaN]);
});

it('knows an invoice by its own PDF first, and a placeholder as none', () => {
  expect(InvoicePdfUtil.pdfUrl({ external_invoice_pdf_url: '/own.pdf', invoice_pdf_url: '/a.pdf' })).toBe('/own.pdf');
  const addresses = ['/a.pdf', '/missing.png', undefined];
  expect(addresses.map((invoice_pdf_url) => InvoicePdfUtil.hasPdf({ invoice_pdf_url }))).toEqual([true, false, false]);
});
