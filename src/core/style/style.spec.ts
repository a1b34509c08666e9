/*
 * Checks the store's colours and fonts by what the page ends up with: most tests add elements,
 * update the scheme and read computed styles, so they need an environment that resolves style
 * sheets and custom properties. All tests share one document. The scheme, the footers and the font
 * styles are put back after each of them, but elements, body styles and `window.ostrelWidget` have
 * to be cleared by the test that sets them.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ElementColorScheme } from './element-color-scheme';
import { StyleUtil } from './style-util';

/**
 * A custom property comes back as it was written, such as `#336699`, whereas a real property such
 * as `color` comes back as `rgb(51, 102, 153)`. That is why the expectations below use both forms.
 */
const property = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name);

// Removing the footer takes the colour sheet inside it along, so the next update has to write a
// new one.
afterEach(() => {
  ElementColorScheme.resetColorScheme();
  document.querySelectorAll('footer, style[id*=font]').forEach((element) => element.remove());
});

it("writes the store's colours into one sheet, derived ones included", () => {
  const button = document.body.appendChild(document.createElement('button'));
  button.className = 'qz-button-solid';
  ElementColorScheme.updateFromConfig({ alt_color: '#000000', main_color: '#111111' });
  // Overrides one colour and must leave the others: `--qz-yellow` still shows the `main_color` of
  // the call before.
  ElementColorScheme.update({ qz_main_alt: '#336699' });

  expect(document.querySelectorAll('body > footer > #ostrel-color-scheme')).toHaveLength(1);
  // The transparent colour is derived from the new one by adding `2a`, which is 42 of 255 or about
  // 16% opacity.
  expect(['--qz-main-alt', '--qz-transparent-main-alt', '--qz-alt-main', '--qz-yellow'].map(property)).toEqual([
    '#336699',
    '#3366992a',
    '#336699',
    '#111111',
  ]);
  expect(getComputedStyle(button).backgroundColor).toBe('rgb(51, 102, 153)');
  expect(document.getElementById('ostrel-color-scheme')!.textContent).not.toContain('$QZ');
  button.remove();
});

// Dark colours get white words and pale ones dark words. The named and the `hsl()` colour show
// that the choice doesn't depend on hexadecimal notation.
it.each([
  ['#7a1f3d', 'rgb(255, 255, 255)'],
  ['#ffe14d', 'rgb(29, 29, 36)'],
  ['gold', 'rgb(29, 29, 36)'],
  ['hsl(340 60% 30%)', 'rgb(255, 255, 255)'],
])('writes on %s in a colour that can be read there', (qz_main_alt, words) => {
  const place = document.body.appendChild(document.createElement('div'));
  place.innerHTML = `<button class="qz-button-solid"></button><b class="qz-btn"></b><b class="qz-toggle-button-alt active"></b>
    <b class="button-ostrel-alt"></b><b class="qz-primary-alt-background qz-white-color"></b>`;
  ElementColorScheme.update({ qz_main_alt });
  const colours = Array.from(place.children, (element) => getComputedStyle(element).color);
  // The sets are equal only if all five elements have the expected colour. A failure shows the
  // colours that differ.
  expect(new Set([...colours, words])).toEqual(new Set([words]));
  place.remove();
});

it("writes on white buttons in the store's colour, unless that can't be read there", () => {
  const button = document.body.appendChild(document.createElement('button'));
  // With a transition running, the style read right after the update could still be the old colour
  // or one in between.
  Object.assign(button, { className: 'qz-button-outline' }).style.transition = 'none';
  const words = ['#7a1f3d', '#ffe14d'].map((qz_main_alt) => {
    ElementColorScheme.update({ qz_main_alt });
    return getComputedStyle(button).color;
  });
  expect(words).toEqual(['rgb(122, 31, 61)', 'rgb(29, 29, 36)']);
  button.remove();
});

it('gives buttons an edge where they would look like plain words', () => {
  const button = document.body.appendChild(document.createElement('button'));
  Object.assign(button, { className: 'qz-button-solid' }).style.transition = 'none';
  // The dark red stands out by itself and keeps a transparent edge; white gets a dark one.
  const edges = ['#7a1f3d', '#ffffff'].map((qz_main_alt) => {
    ElementColorScheme.update({ qz_main_alt });
    return getComputedStyle(button).borderColor;
  });
  expect(edges).toEqual(['rgba(0, 0, 0, 0)', 'rgb(29, 29, 36)']);
  button.remove();
});

it("writes in the store's colour, and in the ink of the page or the panel where that is pale", () => {
  const place = document.body.appendChild(document.createElement('div'));
  // The second word sits in a panel with an ink of its own, so one update can lead to two
  // different colours.
  place.innerHTML = `<b class="qz-primary-alt-color"></b>
    <div class="ostrel-container-background-color" style="--qz-ink: #000"><b class="qz-primary-alt-color"></b></div>`;
  document.body.style.setProperty('--qz-ink', '#eee');
  const words = ['#7a1f3d', '#ffe14d'].map((qz_main_alt) => {
    ElementColorScheme.update({ qz_main_alt });
    return Array.from(place.querySelectorAll('b'), (word) => getComputedStyle(word).color);
  });
  // The dark red is used in both places. The pale yellow gives way to the nearest ink: `#eee`, or
  // 238, from the body, and `#000` inside the panel.
  expect(words).toEqual([
    ['rgb(122, 31, 61)', 'rgb(122, 31, 61)'],
    ['rgb(238, 238, 238)', 'rgb(0, 0, 0)'],
  ]);
  // The clean-up after each test doesn't touch the body's own style, and an ink left here would
  // colour the tests that follow.
  document.body.removeAttribute('style');
  place.remove();
});

it("writes in the ink of a merchant's dark page where the store's colour is dark, but not in the light panels over it", () => {
  const place = document.body.appendChild(document.createElement('div'));
  place.innerHTML = `<b class="qz-primary-alt-color"></b>
    <div class="ostrel-container-background-color"><b class="qz-primary-alt-color"></b></div>`;
  // The dark surface is what makes the dark red unreadable here. The panel is light, so the word
  // in it keeps the store's colour although it inherits the same ink.
  document.body.style.cssText = '--qz-ink: #eee; --qz-surface: #222';
  // Marks the page as a merchant's. It has to be set before the update and removed afterwards, or
  // later tests would run as if on such a page.
  (window.ostrelWidget ??= {})['iframe'] = {};
  ElementColorScheme.update({ qz_main_alt: '#7a1f3d' });
  const words = Array.from(place.querySelectorAll('b'), (word) => getComputedStyle(word).color);
  expect(words).toEqual(['rgb(238, 238, 238)', 'rgb(122, 31, 61)']);
  delete window.ostrelWidget['iframe'];
  document.body.removeAttribute('style');
  place.remove();
});

it("names the store on a header in its colour, unless that can't be read there", () => {
  const header = document.body.appendChild(document.createElement('header'));
  header.className = 'qz-header-background';
  header.innerHTML = '<b class="qz-primary-color">Pellworth</b>';
  // The header stays white, so only the store's colour decides: dark red can be read on it, and
  // yellow is replaced by the dark ink.
  const words = ['#7a1f3d', '#ffd400'].map((qz_yellow) => {
    ElementColorScheme.update({ qz_header: '#ffffff', qz_yellow });
    return getComputedStyle(header.firstElementChild!).color;
  });
  expect(words).toEqual(['rgb(122, 31, 61)', 'rgb(29, 29, 36)']);
  header.remove();
});

// Only the very light colour is kept as the ground. Black and both greys, even the fairly light
// `#b0b0b0`, give way to white.
it.each([
  ['#f6f2ee', '#f6f2ee'],
  ['#000000', '#ffffff'],
  ['#777', '#ffffff'],
  ['#b0b0b0', '#ffffff'],
])('lays its own words on the colour %s of a store only where they can be read', (qz_black, ground) => {
  ElementColorScheme.update({ qz_black });
  expect(getComputedStyle(document.documentElement).getPropertyValue('--qz-ground')).toBe(ground);
});

it("keeps out of the footer of a merchant's page, which he may write anew", () => {
  const footer = document.body.appendChild(document.createElement('footer'));
  window.ostrelWidget = { iframe: {} };
  ElementColorScheme.update({ qz_main_alt: '#336699' });
  expect(footer.childElementCount).toBe(0);
  // Empties the whole body. The colour is still there afterwards, which shows that the sheet lies
  // outside it.
  document.body.replaceChildren();
  expect(property('--qz-main-alt')).toBe('#336699');
  // The sheet is in no footer this time, so the common clean-up would miss it.
  document.getElementById('ostrel-color-scheme')!.remove();
  delete window.ostrelWidget;
});

it('reports keys and values that are no colours, and goes on with the rest', () => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // Each bad value fails in its own way: a brace that would end the rule, an image instead of a
  // colour, `$&`, which `String.replace` reads as the matched text, and a bracket left open. The
  // last entry is valid and must still be written after them.
  ElementColorScheme.update({
    id: 1,
    primary_color: 'red',
    qz_black: 'red} body{display:none',
    qz_header: 'image-set("https://example.com/x")',
    qz_white: '$&',
    qz_yellow: 'rgb(0, 0, 0',
    qz_background_alt: 'rgb(0 0 0 / 50%)',
  });
  // One message is expected for `id` and `primary_color` together, then one for each refused
  // value, in the order of the keys.
  expect(reported.mock.calls.map(([text]) => text)).toEqual([
    'Got an unknown color key',
    expect.stringContaining('qz_black'),
    expect.stringContaining('qz_header'),
    expect.stringContaining('qz_white'),
    expect.stringContaining('qz_yellow'),
  ]);
  // Refused values leave the defaults in place, which the reset after the previous test had
  // restored.
  expect(ElementColorScheme.getColorScheme()).toMatchObject({ qz_black: '#f6f6f6', qz_header: '#fff' });
  expect(property('--qz-background-alt')).toBe('rgb(0 0 0 / 50%)');
  reported.mockRestore();
});

it("adds the store's fonts once, and none whose name is more than a name", () => {
  const rules = () => Array.from(document.querySelectorAll('style[id*=font]'), (style) => style.id);
  // Neither font is usable, so only the style for the form components is added.
  StyleUtil.handleConfigFonts({ headingFont: 'a; } * { display: none', bodyFont: undefined });
  expect(rules()).toEqual(['form-components-font-style']);

  StyleUtil.handleConfigFonts({ headingFont: 'Source Sans 3, serif', bodyFont: 'Arial' });
  // The second call changes nothing: the ids stay the same, and the heading below still has the
  // font of the first call.
  StyleUtil.handleConfigFonts({ headingFont: 'Verdana', bodyFont: 'Verdana' });
  expect(rules()).toEqual(['form-components-font-style', 'google-heading-font-style', 'google-body-font-style']);
  const title = document.body.appendChild(document.createElement('h2'));
  // The name comes back in quotes because a part that begins with a digit, such as `3`, can't
  // stand unquoted in a font name.
  expect(getComputedStyle(title).fontFamily).toBe('"Source Sans 3", serif');
  title.remove();
});

it('locks and frees the scrolling of the page', () => {
  const told = vi.spyOn(console, 'log').mockImplementation(() => undefined);
  StyleUtil.disablePageScroll();
  // Locks aren't counted. The second call finds the style there and only logs, so a single
  // `enablePageScroll` frees the page however often it was locked.
  StyleUtil.disablePageScroll();
  expect(getComputedStyle(document.body).overflowY).toBe('hidden');
  StyleUtil.enablePageScroll();
  StyleUtil.enablePageScroll();
  expect(getComputedStyle(document.body).overflowY).toBe('visible');
  expect(told.mock.calls.flat()).toEqual(['pageScrollId style already exists', 'No pageScrollId style to remove']);
  told.mockRestore();
});
