/*
 * Checks the browser, navigation and scrolling helpers in a real page, with its own address and
 * cookies. What would leave the page or really scroll it is replaced by a spy, and the tests look
 * at what that spy was called with.
 */
import { beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest';
import { pageExit } from '../../shared/leave-page';
import { openPage } from '../testing';
import { BrowserUtil } from './browser-util';
import { DomUtil } from './dom-util';
import { NavigationUtil } from './navigation-util';

/**
 * Names the device but no browser, so what a case adds to it decides the answer.
 */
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
    // The value holds "=" itself, so reading must not stop at the second one. The name qz_a, asked
    // for below, is only the beginning of qz_ab and must find nothing.
    BrowserUtil.setCookie('qz_ab', 'x=1=2');
    // Minus one day puts the expiry into the past, so nothing can be read back.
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
    const given = new URLSearchParams({ a: '{"b":1}', c: '{' });
    window.history.replaceState(null, '', `${window.location.pathname}?${given}`);
    expect([BrowserUtil.getJsonFromURLParam('a'), BrowserUtil.getJsonFromURLParam('c')]).toEqual([{ b: 1 }, undefined]);
    // The address outlives the test, so both parameters are taken out again.
    BrowserUtil.deleteUrlParamAndReplaceState('a');
    BrowserUtil.deleteUrlParamAndReplaceState('c');
    expect(BrowserUtil.getUrlParam('a')).toBeUndefined();
  });
});

describe('NavigationUtil.goBack', () => {
  const cameFrom = (referrer: string) => vi.spyOn(document, 'referrer', 'get').mockReturnValue(referrer);
  const { origin } = window.location;
  let leavePage: MockInstance<typeof pageExit.leave>;
  // Without the replacement the test page itself would be left. `void` keeps the hook from
  // returning the spy, since Vitest calls a function returned by beforeEach as its clean-up.
  beforeEach(() => void (leavePage = vi.spyOn(pageExit, 'leave').mockReturnValue(true)));

  // The third referrer begins with the same characters as our origin but belongs to another host,
  // so comparing beginnings would not do. The second is of our origin and still leads to the start
  // page.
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
    openPage({ isMobileApp: true });
    window.ostrelWidget = { appServices: { goBack } };
    NavigationUtil.goBack();
    expect(goBack).toHaveBeenCalledOnce();
    expect(leavePage).not.toHaveBeenCalled();
  });
});

it('scrolls to an element that comes later, once', async () => {
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => undefined);
  DomUtil.scrollToElementId('late');
  // Looks are 100 ms apart, so at least one has found nothing before the element arrives. The 250
  // ms further down leave room for two more, which would scroll again if the timer still ran.
  await new Promise((resolve) => setTimeout(resolve, 150));
  document.body.append(DomUtil.createElement('p', 'late'));
  await vi.waitFor(() => expect(scroll).toHaveBeenCalled());
  await new Promise((resolve) => setTimeout(resolve, 250));
  expect(scroll).toHaveBeenCalledOnce();
  scroll.mockRestore();
});
