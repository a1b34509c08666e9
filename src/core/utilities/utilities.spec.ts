import { afterEach, beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest';
import { pageExit } from '../../shared/leave-page';
import { BrowserUtil } from './browser-util';
import { CsvUtil } from './csv-util';
import { DomUtil } from './dom-util';
import { InvoicePdfUtil } from './invoice-pdf-util';
import { MoneyUtil } from './money-util';
import { NavigationUtil } from './navigation-util';
import { StringUtil } from './string-util';
import { UrlHashUtil } from './url-hash-util';

const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 16_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko)';

describe('BrowserUtil', () => {
  it.each([
    [`${IPHONE} Mobile/15E148`, true],
    [`${IPHONE} Mobile/15E148 Safari/604.1`, false],
    ['Mozilla/5.0 (Linux; Android 13; Pixel 7 Build/X; wv) AppleWebKit/537.36 Chrome/110 Mobile', true],
    ['Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/110 Safari/537.36', false],
  ])('tells a web view by its user agent: %s', (agent, expected) => {
    expect(BrowserUtil.isWebView(agent)).toBe(expected);
  });

  it('reads whole cookie values of exactly that name, and refuses values that would add attributes', () => {
    BrowserUtil.setCookie('qz_ab', 'x=1=2');
    BrowserUtil.setCookie('qz_short', '1', document, -1);
    const refused = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    BrowserUtil.setCookie('qz_bad', '1; domain=example.com');
    expect(['qz_a', 'qz_ab', 'qz_short', 'qz_bad'].map((name) => BrowserUtil.getCookie(name))).toEqual([
      undefined,
      'x=1=2',
      undefined,
      undefined,
    ]);
    expect(refused).toHaveBeenCalledOnce();
    refused.mockRestore();
  });

  it('gives nothing for a parameter that is no JSON', () => {
    window.history.replaceState(
      null,
      '',
      UrlHashUtil.setUrlParams([
        { key: 'a', value: '{"b":1}' },
        { key: 'c', value: '{' },
      ]),
    );
    expect([BrowserUtil.getJsonFromURLParam('a'), BrowserUtil.getJsonFromURLParam('c')]).toEqual([{ b: 1 }, undefined]);
    BrowserUtil.deleteUrlParamAndReplaceState('a');
    BrowserUtil.deleteUrlParamAndReplaceState('c');
    expect(BrowserUtil.getUrlParam('a')).toBeUndefined();
  });
});

describe('UrlHashUtil', () => {
  const start = window.location.href;
  afterEach(() => window.history.replaceState(null, '', start));

  it('reads parameters undecoded, also those named like members of every record', () => {
    const text = '/shop?min_price=10&min_price=20&qz-query=red%20wine&constructor=1&a=b=c';
    expect(UrlHashUtil.getUrlParamsArray(text)['min_price']).toEqual(['10', '20']);
    expect({ ...UrlHashUtil.getUrlParams(text) }).toEqual({
      min_price: '20',
      'qz-query': 'red%20wine',
      constructor: '1',
      a: 'b=c',
    });
    expect(UrlHashUtil.getUrlParams('/shop?a=1')['constructor']).toBeUndefined();
    expect(UrlHashUtil.getQueryStringParam('qz-query', text)).toBe('red%20wine');
  });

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

describe('NavigationUtil.goBack', () => {
  const cameFrom = (referrer: string) => vi.spyOn(document, 'referrer', 'get').mockReturnValue(referrer);
  const { origin } = window.location;
  let leavePage: MockInstance<typeof pageExit.leave>;
  beforeEach(() => void (leavePage = vi.spyOn(pageExit, 'leave').mockReturnValue(true)));
  afterEach(() => vi.restoreAllMocks());

  it.each([
    [`${origin}/shop`, `${origin}/shop`],
    [`${origin}/reset-password?token=1`, '/'],
    [`${origin}.example.com/`, '/'],
    ['', '/'],
  ])('leads from a page reached through "%s" to "%s"', (referrer, target) => {
    cameFrom(referrer);
    NavigationUtil.goBack();
    expect(leavePage).toHaveBeenCalledWith(target);
  });

  it("is the app's own in the phone app", () => {
    const goBack = vi.fn();
    window.qzGlobalConfig = { isMobileApp: true };
    window.ostrelWidget = { appServices: { goBack } };
    NavigationUtil.goBack();
    window.qzGlobalConfig = window.ostrelWidget = undefined;
    expect(goBack).toHaveBeenCalledOnce();
    expect(leavePage).not.toHaveBeenCalled();
  });
});

it('scrolls to an element that comes later, once', async () => {
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => undefined);
  DomUtil.scrollToElementId('late');
  await new Promise((resolve) => setTimeout(resolve, 150));
  document.body.append(DomUtil.createElement('p', 'late'));
  await vi.waitFor(() => expect(scroll).toHaveBeenCalled());
  await new Promise((resolve) => setTimeout(resolve, 250));
  expect(scroll).toHaveBeenCalledOnce();
  scroll.mockRestore();
});

it('offers rows as a CSV file', async () => {
  const saved: string[] = [];
  const save = (event: Event) => {
    event.preventDefault();
    saved.push((event.target as HTMLAnchorElement).download);
  };
  document.addEventListener('click', save);
  const file = vi.spyOn(URL, 'createObjectURL');
  await CsvUtil.downloadCsv({ data: [{ name: 'Red, dry', price: 5 }], fileName: 'wines.csv' });
  document.removeEventListener('click', save);
  expect(saved).toEqual(['wines.csv']);
  expect(await (file.mock.calls[0]![0] as Blob).text()).toBe('name,price\r\n"Red, dry",5');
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
  expect([MoneyUtil.formatMoneyToValidNumber('$1,250.50'), MoneyUtil.formatMoneyToValidNumber()]).toEqual([
    1250.5,
    NaN,
  ]);
});

it('knows an invoice by its own PDF first, and a placeholder as none', () => {
  expect(InvoicePdfUtil.pdfUrl({ external_invoice_pdf_url: '/own.pdf', invoice_pdf_url: '/a.pdf' })).toBe('/own.pdf');
  const addresses = ['/a.pdf', '/missing.png', undefined];
  expect(addresses.map((invoice_pdf_url) => InvoicePdfUtil.hasPdf({ invoice_pdf_url }))).toEqual([true, false, false]);
});
