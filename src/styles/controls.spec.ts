/*
 * Puts small pieces of markup into the document beside the kind of rules that foreign pages bring,
 * and compares the computed styles with what our own sheet has to yield. The sheet is imported
 * once for its effect and holds for all tests here, so each test takes away what it added when it
 * finishes. What lies within an element marked qz-element counts as ours, and the rest as the
 * page's.
 */
import { expect, it, onTestFinished } from 'vitest';
import './elements.css';

it('keeps drawings and lines on pages that take every style back', () => {
  const element = document.body.appendChild(document.createElement('main'));
  element.toggleAttribute('qz-element', true);
  element.innerHTML = '<div><svg viewBox="0 0 8 8"><path d="M0 0h8v8z" fill="#ff0000"></path></svg></div>';
  const page = document.head.appendChild(document.createElement('style'));
  // Attributes such as d and fill rank below any rule of a sheet, so this one alone would empty
  // the path, paint it black and make the div inline.
  page.textContent = '* { all: unset }';
  onTestFinished(() => [element, page].forEach((added) => added.remove()));

  const { d, fill } = getComputedStyle(element.querySelector('path')!);
  // The browser reports the path in absolute commands: h8 from 0 becomes H 8.
  expect([d, fill]).toEqual(['path("M 0 0 H 8 V 8 Z")', 'rgb(255, 0, 0)']);
  expect(getComputedStyle(element.querySelector('div')!).display).toBe('block');
});

it("leaves a page's own header where it is, and ours where that is", () => {
  const page = document.body.appendChild(document.createElement('main'));
  page.innerHTML = `<style>header { position: fixed; background: #123 } .own { background: #fed }</style>
    <header></header><div qz-element><header class="own"></header></div>`;
  onTestFinished(() => page.remove());
  const looks = [...page.querySelectorAll('header')].map((header) => {
    const { position, backgroundColor } = getComputedStyle(header);
    return [position, backgroundColor];
  });
  // The page's rule for header has to go on working outside our element. Inside, only its position
  // is taken back, while the background from the class stays.
  expect(looks).toEqual([
    ['fixed', 'rgb(17, 34, 51)'],
    ['static', 'rgb(255, 238, 221)'],
  ]);
});

it("takes a theme's text rules back from ours, and loses to a component's", () => {
  const page = document.body.appendChild(document.createElement('main'));
  page.innerHTML = `<style>
      main { color: #eee }
      main b, main h2, main ul li, main a { color: #fff; text-transform: uppercase }
      main ul li::before { content: '—' }
      [own] { color: #345 }
    </style>
    <div qz-element style="color: #123"><b>$21</b><h2>Cart</h2><ul><li>Gin</li></ul><h2 own>Gifts</h2><a own>Shop</a></div>`;
  onTestFinished(() => page.remove());
  // The matches come in the order of the document: b, h2 and li, which must inherit #123 from our
  // element, then the two marked own. Our rules have to beat selectors of two or three type names,
  // yet lose to the single attribute selector.
  const looks = [...page.querySelectorAll('b, h2, li, a')].map((element) => {
    const { color, textTransform } = getComputedStyle(element);
    return `${color} ${textTransform} ${getComputedStyle(element, '::before').content}`;
  });
  const [inherited, own] = ['rgb(17, 34, 51) none none', 'rgb(51, 68, 85) none none'];
  expect(looks).toEqual([inherited, inherited, inherited, own, own]);
});

it('keeps words as they are on their own ground where a page says how everything looks', () => {
  const page = document.body.appendChild(document.createElement('main'));
  page.innerHTML = `<style>* { color: #333; font-size: 9px }</style>
    <div qz-element><button style="color: #fff; font-size: 18px"><i>Add</i></button></div>`;
  onTestFinished(() => page.remove());
  // The page's rule matches the i itself, and a direct match beats whatever the button hands down:
  // the word would be #333 at 9px.
  const { color, fontSize } = getComputedStyle(page.querySelector('i')!);
  expect([color, fontSize]).toEqual(['rgb(255, 255, 255)', '18px']);
});

// With the usual 16px, 62.5% makes a root of 10px. From there to 100px a plain rem size would grow
// tenfold, while this one may only go from 14px to 17.5px.
it.each([
  ['62.5%', '14px'],
  ['100px', '17.5px'],
])('keeps text readable on pages whose root is set to %s', (size, expected) => {
  const element = document.body.appendChild(document.createElement('p'));
  element.style.fontSize = 'var(--qz-text-1)';
  document.documentElement.style.fontSize = size;
  onTestFinished(() => {
    element.remove();
    document.documentElement.style.fontSize = '';
  });
  expect(getComputedStyle(element).fontSize).toBe(expected);
});

it('writes dark on the ground of the store in panels over a dark page', () => {
  const page = document.body.appendChild(document.createElement('main'));
  // The paragraph would inherit this light ink, rgb(238, 238, 238), if the container's class did
  // not set the variable anew.
  page.style.setProperty('--qz-ink', '#eee');
  page.innerHTML = '<div class="ostrel-container-background-color"><p style="color: var(--qz-ink)">Gifts</p></div>';
  onTestFinished(() => page.remove());
  expect(getComputedStyle(page.querySelector('p')!).color).toBe('rgb(29, 29, 36)');
});

it('keeps its fields and its direction on pages with a style kit that are read from right to left', () => {
  const page = document.body.appendChild(document.createElement('main'));
  page.dir = 'rtl';
  page.innerHTML = `<style>
      [type='text'] { margin: 0 0 1rem; box-shadow: inset 0 1px red }
      [type='text']:focus { box-shadow: 0 0 5px red }
      input::placeholder { color: #eee }
    </style>
    <div qz-element><input type="text" placeholder="Code" /></div>`;
  onTestFinished(() => page.remove());
  const field = page.querySelector('input')!;
  const look = () => {
    const { margin, boxShadow, direction } = getComputedStyle(field);
    return [margin, boxShadow, direction, getComputedStyle(field, '::placeholder').color === 'rgb(238, 238, 238)'];
  };
  expect(look()).toEqual(['0px', 'none', 'ltr', false]);
  field.focus();
  // The ring of 2px replaces the page's blurred shadow. Only a part is compared, since the
  // computed value also names the colour.
  expect(look()[1]).toContain('0px 0px 0px 2px');
});
