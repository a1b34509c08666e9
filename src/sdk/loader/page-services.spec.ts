/*
 * Checks what the loader learns from the page around it: the position, the product metadata and
 * the widget host asked for in the address. The cases work on the real document, address and
 * settings object, so whatever they share has to be set up or put back around them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { settings } from '../../shared/settings';
import { installMessaging } from '../messaging';
import { sdkNamespace } from '../namespace';
import { installUtilities } from '../utilities/sdk-utilities';
import { pageMetadata } from './page-metadata';
import { installPositionServices, type Position } from './position';
import { getHostByQueryString } from './widget-host';

interface PositionServices {
  getLocation(): Promise<Position>;
  getFakeLocation(): Position | undefined;
}

const services = () => sdkNamespace()['location'] as PositionServices;

beforeEach(() => {
  window.ostrelWidget = undefined;
  installUtilities();
  // Must precede `installPositionServices`, which registers each service as a remote function.
  installMessaging();
});

afterEach(() => {
  // The reader takes the first element of that name, so one left behind would answer for the next
  // case.
  document.getElementsByName('ostrel-object')[0]?.remove();
});

describe('the position', () => {
  // The office word beats coordinates, and the last coordinates beat earlier ones. The pattern
  // stops before the "x", leaving -73.9, while "40,-73" has no decimals and doesn't match.
  it.each([
    ['?ostrel-latlng=1.5,2.5&ostrel-office', settings.testPosition],
    ['?ostrel-latlng=1.5,2.5&ostrel-latlng=-40.25,-73.9x', { lat: -40.25, lng: -73.9 }],
    ['?ostrel-latlng=40,-73', undefined],
    ['', undefined],
  ])('in a page with %s is %o', (query, position) => {
    history.replaceState(null, '', location.pathname + query);
    installPositionServices();
    expect(services().getFakeLocation()).toEqual(position);
  });

  it('is asked of the browser, whose refusal survives the way to a frame', async () => {
    installPositionServices();
    vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockImplementation((_found, failed) =>
      failed!({ code: 1, message: 'Denied' } as GeolocationPositionError),
    );
    await expect(services().getLocation()).rejects.toEqual({ code: 1, message: 'Denied' });
  });
});

// Empty names and null products drop out, and `0` becomes an empty record. Without an element
// there is no text, hence no `raw`.
it.each([
  ['{"product_id":"7"}', { product_id: '7' }],
  ['{"products":[{"name":"Gin"},{"name":""},null]}', { names: ['Gin'] }],
  ['{"products":[{"id":1}]}', {}],
  ['0', {}],
  ['null', { error: expect.any(String), raw: 'null' }],
  ['{oops', { error: expect.any(String), raw: '{oops' }],
  [undefined, { error: expect.any(String) }],
])('reads what a page says of its product: %s', (content, expected) => {
  if (content !== undefined) {
    const mark = document.head.appendChild(document.createElement('meta'));
    mark.name = 'ostrel-object';
    mark.content = content;
  }
  expect(pageMetadata.getPageMetaData()).toEqual(expected);
});

it('moves to the host of the last word, and takes a word without a host for ordinary text', () => {
  const hosts = settings.widgetHosts as Record<string, string>;
  // A copy, because the next line changes the shared settings in place.
  const kept = { ...hosts };
  Object.assign(hosts, { 'ostrel-production': 'https://one.example', 'ostrel-staging': 'https://two.example' });
  expect(getHostByQueryString('?a=1&ostrel-production&OSTREL-Staging#ostrel-local')).toBe('https://two.example');
  // Pieces between separators must match whole: "ostrel-staging=1" and "q=ostrel-production" are
  // no keys of the host list.
  expect(getHostByQueryString('?ostrel-staging=1&q=ostrel-production')).toBeUndefined();
  Object.assign(hosts, kept);
});
