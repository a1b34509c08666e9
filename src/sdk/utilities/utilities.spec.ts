import { afterEach, describe, expect, it, vi } from 'vitest';
import { installUtilities, sdkUtilities as utils } from './sdk-utilities';

const before = window.ostrelWidget;

afterEach(() => {
  window.ostrelWidget = before;
  history.replaceState(null, '', location.pathname + location.search);
});

describe('parameters', () => {
  it('are read from a text by key', () => {
    const text = '#x=1&a=2&a=3';
    expect(utils.getQueryStringParam('a', text)).toBe('2');
    expect(utils.getUrlParams(text)['a']).toBe('3');
    expect(utils.getUrlParamsArray(text)['a']).toEqual(['2', '3']);
    expect(utils.getQueryStringParam('a', 'a=1')).toBeUndefined();
    expect(utils.getQueryStringParam('a.b', '?axb=1&a.b=2!3#c')).toBe('2!3');
  });

  it('keep their whole value and survive hostile names', () => {
    const record = utils.getUrlParams('/shop?next=/a?b=c&constructor=1&constructor=2&__proto__=3');
    expect(Object.entries(record)).toEqual([
      ['next', '/a?b=c'],
      ['constructor', '2'],
      ['__proto__', '3'],
    ]);
    expect(record.hasOwnProperty('next')).toBe(true);
    expect(Object.entries(utils.getUrlParams('#/widget/x'))).toEqual([['#/widget/x', undefined]]);
  });

  it('belong to the caller, who may change them', () => {
    utils.getUrlParamsArray('?a=1')['a']!.push('2');
    expect(utils.getUrlParamsArray('?a=1')).toEqual({ a: ['1'] });
  });

  it.each([
    ['#/w?k=1&j=2', 'k', 5, '#/w?k=5&j=2'],
    ['#/w', 'k', 5, '#/w&k=5'],
    ['#/w?k=1', 'k', '$&', '#/w?k=$&'],
    ['#!&k=1', 'k', 2, '#k=2'],
    ['#/w?keep=1', 'k', undefined, '#/w?keep=1&k'],
  ])('in the hash %s: setting %s to %s gives %s', (hash, key, value, expected) => {
    utils.setLocationHash(hash);
    utils.addQueryStringParam(key, value);
    expect(utils.getLocationHash()).toBe(expected);
  });

  it.each([
    ['#k=5', '#!'],
    ['#/w?k=1&j=2', '#/w&j=2'],
    ['#/w?keep=1', '#/w?keep=1'],
  ])('in the hash %s: removing k gives %s', (hash, expected) => {
    utils.setLocationHash(hash);
    utils.removeQueryStringParam('k');
    expect(utils.getLocationHash()).toBe(expected);
  });
});

it('keeps the identifier of the page when a script clears it', () => {
  const guid = utils.getGuid();
  expect(guid).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
  window.qzGuid = undefined;
  expect(utils.getGuid()).toBe(guid);
  expect(window.qzGuid).toBe(guid);
  expect(utils.generateUniqueId()).toMatch(/^[\da-f]{1,8}$/);
});

it.each([
  ['Alt-Back color', 'altBackColor'],
  ['main_color', 'mainColor'],
  ['a__', 'a_'],
  ['a_', 'a_'],
])('writes %s as %s', (text, expected) => {
  expect(utils.camelCase(text)).toBe(expected);
});

it('reports a script that does not load, instead of waiting for it', async () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  await expect(utils.addScriptP('http://localhost:1/missing.js')).rejects.toThrow(/could not be loaded/);
  expect(complaint).toHaveBeenCalledOnce();
  complaint.mockRestore();
  await expect(utils.addScriptP('data:text/javascript,1')).resolves.toBeUndefined();
});

it('traces names but never the data, and only when asked to', () => {
  const printed = vi.spyOn(console, 'log').mockReturnValue(undefined);
  window.ostrelWidget = {};
  utils.log('Calling', { password: 'secret' });
  expect(printed).not.toHaveBeenCalled();
  window.ostrelWidget = { debug: true };
  utils.log('Calling', { password: 'secret' });
  expect(printed.mock.calls).toEqual([['ostrel-widget: Calling']]);
  printed.mockRestore();
});

it('joins the utilities that other modules have put on the page', () => {
  const bus = {};
  window.ostrelWidget = { hostName: 'https://widgets.example', utils: { messages: bus } };
  const installed = installUtilities();
  expect(window.ostrelWidget.utils).toBe(installed);
  expect(installed).toHaveProperty('messages', bus);
  expect(installed.buildURL('a.js')).toBe('https://widgets.example/a.js');
});
