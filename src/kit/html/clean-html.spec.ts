import { expect, it } from 'vitest';
import '../../styles/elements.css';
import { cleanHtml } from './clean-html';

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
  expect(cleanHtml(page)).not.toContain('qz-elements');
});

it('lets content pages show frames of other sites alone, and locks them up', () => {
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
  place.innerHTML = cleanHtml(markup, 'content');
  const [video, ...others] = place.querySelectorAll('iframe');
  expect([video!.src, video!.allowFullscreen, others]).toEqual(['https://video.test/7', true, []]);
  expect([...video!.sandbox]).not.toContain('allow-top-navigation');
  expect(video!.sandbox.length).toBeGreaterThan(0);
  expect(cleanHtml(markup)).toBe('');
});

it('leaves customers words, stressed and in lines, and nothing else', () => {
  const review =
    'Good <b style="position: fixed">value</b><a href="https://elsewhere.test" style="inset: 0">Sign in again</a><img src="https://elsewhere.test/seen">';
  expect(cleanHtml(review, 'words')).toBe('Good <b>value</b>Sign in again');
});

it('keeps markup of the store in its place, however it asks for another one', () => {
  const place = document.body.appendChild(document.createElement('div'));
  place.className = 'qz-markup';
  place.innerHTML = cleanHtml(`<p style="p\\6fsition: fixed !important; Z-INDEX: 9; color: red">Sale</p>
    <p class="qz-tooltip">Sale</p>
    <svg><style>p { position: fixed }</style></svg>`);
  const layers = Array.from(place.querySelectorAll('p'), (line) => {
    const { position, zIndex } = getComputedStyle(line);
    return [position, zIndex];
  });
  expect(layers).toEqual([
    ['static', 'auto'],
    ['static', 'auto'],
  ]);
  expect(place.querySelector('p')!.style.color).toBe('red');
  place.remove();
});

it('gives away no names that scripts of the page look for, and keeps what refers to them', () => {
  const drawing = `<a id="VornNet" name="ostrelWidget" href="#VornNet">Up</a><a href="#cart">Cart</a>
    <svg aria-labelledby="word"><title id="word">Gold</title><linearGradient id="gold"></linearGradient><path fill="url(#gold)"></path></svg>`;
  const place = document.body.appendChild(document.createElement('div'));
  place.innerHTML = cleanHtml(drawing);
  expect(['VornNet', 'ostrelWidget', 'gold'].filter((name) => name in window)).toEqual([]);
  const [up, cart] = place.querySelectorAll('a');
  expect([place.querySelector(up!.hash), cart!.hash]).toEqual([up, '#cart']);
  const { id } = place.querySelector('linearGradient')!;
  expect(place.querySelector('path')!.getAttribute('fill')).toBe(`url(#${id})`);
  expect(place.querySelector(`#${place.querySelector('svg')!.getAttribute('aria-labelledby')}`)!.textContent).toBe(
    'Gold',
  );
  place.remove();
});
