/*
 * Feeds hostile and everyday markup to the cleaner and checks what is left, partly as a string and
 * partly as a drawn page. The string tests compare the result without its `qz-written` marks. The
 * layout tests put marked output into the document through `written`, then measure boxes or ask
 * which element lies at a point, so they need a browser that really lays out pages, and the
 * imported style sheet. What a test adds to the document or to `window` it takes away again, since
 * later tests share both.
 */
import { expect, it, onTestFinished } from 'vitest';
import '../../styles/elements.css';
import { cleanHtml as markedHtml } from './clean-html';

/**
 * The mark would break up the literal strings expected below. Tests that depend on the style sheet
 * call `markedHtml` instead, as its rules need the mark.
 */
const cleanHtml: typeof markedHtml = (...markup) => markedHtml(...markup).replaceAll(' qz-written=""', '');

it('keeps pictures, classes and inline styles of a badge and takes out whatever runs', () => {
  const badge =
    '<span class="mini" style="color: red" onclick="steal()">New<svg viewBox="0 0 8 8"><path d="M0 0h8"></path></svg></span>';
  const clean = cleanHtml(`${badge}<script>steal()</script><form><input></form><a href="javascript:steal()">x</a>`);
  expect(clean).toContain('<span class="mini" style="color: red">New<svg viewBox="0 0 8 8"><path d="M0 0h8">');
  expect(clean).not.toMatch(/steal|form|input/);
});

it('lets content pages carry our own elements and actions, but no others', () => {
  const page =
    '<a qz-action-data="{}" target="_blank">Go</a><qz-elements.gift-cards merchant-id="1" onload="x()"></qz-elements.gift-cards><evil-tag>t</evil-tag>';
  const clean = cleanHtml(page, 'content');
  expect(clean).toContain('qz-action-data="{}"');
  expect(clean).toContain('<qz-elements.gift-cards merchant-id="1">');
  expect(clean).not.toMatch(/onload|evil/);
  // Without a second argument the strength is `strict`, which has no rule that admits custom
  // elements.
  expect(cleanHtml(page)).not.toContain('qz-elements');
});

it('lets content pages show frames of other sites alone, and locks them up', () => {
  // Each entry lands between the quotes of a `src`. The first and the last close that quote
  // themselves to add an attribute of their own: `allowfullscreen`, and a `srcdoc` beside an empty
  // address.
  const frames = [
    'https://video.test/7" allowfullscreen="',
    'http://video.test/7',
    '/terms',
    `${window.location.origin}/terms`,
    'javascript:steal()',
    'data:text/html,x',
    '" srcdoc="<p>x</p>',
  ];
  const markup = frames.map((source) => `<iframe src="${source}"></iframe>`).join('');
  const place = document.createElement('div');
  // The box stays outside the document, so the frame that is kept loads nothing.
  place.innerHTML = cleanHtml(markup, 'content');
  const [video, ...others] = place.querySelectorAll('iframe');
  expect([video!.src, video!.allowFullscreen, others]).toEqual(['https://video.test/7', true, []]);
  expect([...video!.sandbox]).not.toContain('allow-top-navigation');
  // A frame without any `sandbox` would pass the line above as well, so the list must also hold
  // something.
  expect(video!.sandbox.length).toBeGreaterThan(0);
  expect(cleanHtml(markup)).toBe('');
});

it('leaves customers words, stressed and in lines, and nothing else', () => {
  const review =
    'Good <b style="position: fixed">value</b><a href="https://elsewhere.test" style="inset: 0">Sign in again</a><img src="https://elsewhere.test/seen">';
  // Tags that are not allowed go, but their text stays: the link leaves its words behind, the
  // picture has none to leave.
  expect(cleanHtml(review, 'words')).toBe('Good <b>value</b>Sign in again');
});

/** Foreign markup on a page of ours, as wide as a small phone. */
function written(markup: string): HTMLElement {
  const element = document.body.appendChild(document.createElement('main'));
  element.toggleAttribute('qz-element', true);
  element.style.cssText = 'width: 300px; padding: 8px';
  element.innerHTML = `<div class="qz-markup">${markedHtml(markup, 'content')}</div>`;
  // This hook works only while a test runs, so `written` can't be called outside of one.
  onTestFinished(() => element.remove());
  return element;
}

it('keeps markup of the store in its place, however it asks for another one', () => {
  // In CSS, `\6f` is the letter o, so the browser reads `position` here. A search in the text
  // would miss that and the capitals of `Z-INDEX`; the cleaner asks the parsed style instead.
  const place = written(`<p style="p\\6fsition: fixed !important; Z-INDEX: 9; color: red">Sale</p>
    <p class="qz-tooltip">Sale</p>
    <svg><style>p { position: fixed }</style></svg>
    <qz-elements.shelf></qz-elements.shelf>`);
  // Unescaped, the dot would ask for a class named `shelf`.
  const element = place.querySelector('qz-elements\\.shelf')!;
  // Set by hand, since the cleaner lets no markup bring this attribute along.
  element.toggleAttribute('qz-element', true);
  element.innerHTML = `<p class="qz-tooltip">Ours</p><div class="qz-markup">${markedHtml('<p class="qz-tooltip">Sale</p>')}</div>`;
  const layers = Array.from(place.querySelectorAll('p'), (line) => {
    const { position, zIndex } = getComputedStyle(line);
    return `${line.textContent} ${position} ${zIndex}`;
  });
  // In document order. Only the tooltip that never went through the cleaner keeps its layer,
  // though it stands within foreign markup and has foreign markup beside it.
  expect(layers).toEqual(['Sale static auto', 'Sale static auto', 'Ours fixed 1000000001', 'Sale static auto']);
  expect(place.querySelector('p')!.style.color).toBe('red');
});

it('draws nothing of a text over what stands around it', () => {
  const above = document.body.appendChild(document.createElement('h1'));
  above.textContent = 'Your cart';
  onTestFinished(() => above.remove());
  // The cleaner takes out the negative margins above and below, but leaves this `transform`, so
  // the second paragraph is held back by the style sheet alone.
  written(
    '<p style="height: 400px; margin: -300px 0; background: #fff">Sign in again</p><p style="transform: scale(40)">!</p>',
  );
  const { left, top } = above.getBoundingClientRect();
  expect(document.elementFromPoint(left + 1, top + 1)).toBe(above);
});

it('keeps words over their picture, and a film in the box that has its shape', () => {
  const place = written(`
    <div style="position: relative"><img alt="" style="width: 100%; height: 100px" src="data:,"><b style="position: absolute; top: 40px; left: 0">Sale</b></div>
    <p><span style="position: relative"><img alt="" width="48" height="48" src="data:,"><i style="position: absolute; top: 14px; left: 8px">94</i></span></p>
    <div style="padding: 50% 0 0; position: relative"><iframe style="position: absolute; top: 0; left: 0; width: 100%; height: 100%" src="https://video.test/7"></iframe></div>`);
  const tops = ['b', 'i', 'iframe'].map((name) => {
    const element = place.querySelector<HTMLElement>(name)!;
    return element.getBoundingClientRect().top - element.parentElement!.getBoundingClientRect().top;
  });
  // The offsets that the markup asks for, measured from the parent. The span around the second
  // picture must have become a box of its own for 14 to come out.
  expect(tops).toEqual([40, 14, 0]);
  // Padding of 50% of the 300px column makes a box 150px high, which the film fills.
  expect(place.querySelector('iframe')!.clientHeight).toBeGreaterThan(140);
  // Elements of ours open menus beyond the edges of the piece in which they stand.
  const ours =
    '<div style="position: relative"><qz-elements.shelf></qz-elements.shelf><b style="position: absolute">Sale</b></div>';
  // A place that holds an element of ours is left out by `keepLayout`, so it isn't clipped, and
  // the words over it lose their position.
  expect(cleanHtml(ours, 'content')).not.toMatch(/absolute|overflow/);
});

it('keeps a band that would reach the edges of the window in its column', () => {
  // Half the column to the right, then half the window back: with the full window width, this
  // would reach from edge to edge.
  const place = written(
    '<section><div style="width: 100vw; position: relative; left: 50%; margin-left: -50vw; background: #1d1d24">Thursdays</div></section>',
  );
  const band = place.querySelector('section > div')!;
  const [own, column] = [band, band.parentElement!].map((element) => element.getBoundingClientRect());
  expect([own!.left, own!.right]).toEqual([column!.left, column!.right]);
});

/**
 * Starts 400px above its place and is wider and higher than the text, so unless it is clipped it
 * covers the heading, the aside and the footer.
 */
const COVER =
  'position: absolute; inset: -400px auto auto 0; width: 100vw; max-width: none; height: 900px; z-index: 9; background: #fff';
// The cases differ in the place over which the cover is laid. `makePlace` has to give each one
// edges: an inline link becomes an inline block, `display: contents` becomes a block, a cell stays
// a cell, and `!important` in the markup must not win. Without a place, the whole text is wrapped
// and serves as one.
it.each([
  ['from its place', `<div style="position: relative"><p style="${COVER}">Sign in</p></div>`],
  ['without one', `<p style="${COVER}">Sign in</p>`],
  ['from within a sentence', `<p>Sale <a style="position: relative"><b style="${COVER}">Sign in</b></a></p>`],
  [
    'with a place that moves',
    `<div style="position: relative; inset: 0 0 0 40px !important; height: 90px"><p style="${COVER}">Sign in</p></div>`,
  ],
  [
    'with a place that has no edges',
    `<div class="ostrel-stage" style="position: relative; overflow: visible !important; display: contents"><p style="${COVER}">Sign in</p></div>`,
  ],
  ['in a cell', `<table><tr><td style="position: relative"><p style="${COVER}">Sign in</p></table>`],
])('lets nothing that is laid over a text cover the page %s', (_, markup) => {
  const text = written(`<p>Sale</p>${markup}`);
  const page = document.body.appendChild(document.createElement('section'));
  page.innerHTML = '<h1>Your cart</h1><div style="display: flex"><aside>Total</aside></div><footer>Pay</footer>';
  // Moves the text into the row, so that it has a neighbour above, beside and below.
  page.children[1]!.prepend(text);
  onTestFinished(() => page.remove());
  for (const around of page.querySelectorAll('h1, aside, footer')) {
    const { left, top, width, height } = around.getBoundingClientRect();
    expect(document.elementFromPoint(left + width / 2, top + height / 2)).toBe(around);
  }
  // Nor may the cover widen the page, which would then scroll sideways.
  expect(document.documentElement.scrollWidth).toBe(window.innerWidth);
});

it('takes out the hole with a film that may not be shown', () => {
  const film = '<div style="padding: 56% 0 0"><iframe src="https://video.test/7"></iframe></div>';
  // `removeFrame` climbs from the frame: the padded box is empty and goes, then the box around it,
  // and it stops at the root of the text.
  expect(cleanHtml(`<p>Seen</p><div>${film}</div>`)).toBe('<p>Seen</p>');
});

it('lets pictures, tables and films be no wider than their place, in their own shape', () => {
  // The first picture has its size in attributes, which `keepShape` reads for frames only; the
  // second has it in its style, the film in attributes again.
  const place =
    written(`<img width="1600" height="800" alt="" src="data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg'/>">
    <img style="width: 1600px; height: 800px" alt="" src="data:,">
    <iframe width="1600" height="800" src="https://video.test/7"></iframe>
    <table width="1600"><tr><td>${'Wine<td>'.repeat(90)}</table>
    <table width="0"><tr><td>Pasted from a letter</table>
    <div style="width: 100%; padding: 40px">Sale</div>
    <div style="display: flex">${'<img width="400" alt="" src="data:,">'.repeat(3)}</div>
    <p style="white-space: nowrap">${'Sale '.repeat(90)}</p>`);
  // The 300px of the column and 8px of padding on either side: nothing sticks out.
  expect(place.scrollWidth).toBe(316);
  // Only pictures directly in the text; those in the flex row share its width and have other
  // sizes. 1600 by 800 is 2 to 1, so 300px wide gives 150px high.
  const shapes = Array.from(place.querySelectorAll('main > div > img, iframe'), (element) => {
    const { width, height } = getComputedStyle(element);
    return [width, height];
  });
  expect(shapes).toEqual([
    ['300px', '150px'],
    ['300px', '150px'],
    ['300px', '150px'],
  ]);
  const [table, pasted] = place.querySelectorAll('table');
  // The parent is the box that `letScroll` put around the table. Ninety cells don't fit, so the
  // box scrolls and not the page.
  expect(table!.parentElement!.scrollWidth).toBeGreaterThan(table!.parentElement!.clientWidth);
  // Browsers take a width of 0 for none.
  expect(pasted!.offsetWidth).toBeGreaterThan(100);
});

it.each([
  ['opens no layer', '<button popovertarget="qz-markup-x">Go</button><div id="x" popover>Sign in</div>', /popover/],
  ['presses nothing of the page', '<button commandfor="cart" command="close">Go</button>', /command/],
  ['ticks no box of the page', '<label for="agreed">See more</label>', /for=/],
  ['sends no form around it', '<button type="submit">Go</button>', /submit/],
  ['fills no frame of the page', '<a href="https://elsewhere.test/" target="card-number">Go</a>', /target/],
  ['passes for nothing of ours', '<p data-qz-shows-cart data-hook="pay" aria-modal="true">Go</p>', /data-|aria/],
])('%s', (_, markup, means) => {
  // Makes sure that the pattern finds the means in the raw markup; otherwise the check below would
  // pass for nothing.
  expect(markup).toMatch(means);
  expect(cleanHtml(markup, 'content')).not.toMatch(means);
});

it("reads the store's own addresses from its site, also on a merchant's page", () => {
  window.ostrelWidget = { hostName: 'https://shop.test' };
  // Deleted, not set to undefined: a later test asks whether `ostrelWidget` is in `window`, and a
  // member without a value would still count.
  onTestFinished(() => void delete window.ostrelWidget);
  const markup =
    '<a href="/shop?a=1">Shop</a><a href="#top">Up</a><a href="https://else.test/">Else</a><img src="/a.svg"><iframe src="/terms"></iframe>';
  // A parsed document loads no pictures, and `getAttribute` below gives addresses as written, not
  // as this page would resolve them.
  const { body } = new DOMParser().parseFromString(cleanHtml(markup, 'content'), 'text/html');
  const addresses = Array.from(
    body.querySelectorAll('*'),
    (one) => one.getAttribute('href') ?? one.getAttribute('src'),
  );
  // Four of five: `/terms` is first completed to the store's site, then its frame is removed as
  // one of our own. A bare `#top` stays as it is.
  expect(addresses).toEqual(['https://shop.test/shop?a=1', '#top', 'https://else.test/', 'https://shop.test/a.svg']);
});

it('gives away no names that scripts of the page look for, and keeps what refers to them', () => {
  const drawing = `<a id="VornNet" name="ostrelWidget" href="#VornNet">Up</a><a href="#cart">Cart</a>
    <svg aria-labelledby="word"><title id="word">Gold</title><linearGradient id="gold"></linearGradient><path fill="url(#gold)"></path></svg>`;
  // It has to be in the document, since browsers publish names on `window` only for elements that
  // are.
  const place = document.body.appendChild(document.createElement('div'));
  place.innerHTML = cleanHtml(drawing);
  expect(['VornNet', 'ostrelWidget', 'gold'].filter((name) => name in window)).toEqual([]);
  const [up, cart] = place.querySelectorAll('a');
  // The link's new hash must still find the link itself, while `#cart` names nothing in this
  // markup and so gets no prefix.
  expect([place.querySelector(up!.hash), cart!.hash]).toEqual([up, '#cart']);
  const { id } = place.querySelector('linearGradient')!;
  expect(place.querySelector('path')!.getAttribute('fill')).toBe(`url(#${id})`);
  expect(place.querySelector(`#${place.querySelector('svg')!.getAttribute('aria-labelledby')}`)!.textContent).toBe(
    'Gold',
  );
  place.remove();
});
