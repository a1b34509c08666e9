import createPurifier from 'dompurify';
import { fromStoreSite } from '../../shared/store-pages';
import { keepBands } from './own-bands';
import { keepNamesApart } from './own-names';
import { keepLayout } from './own-layout';
import { isForeignFrame, isOwnPage, isOwnPicture } from './own-sites';

/**
 * The author of the markup: customers, whose words may be stressed and set in lines; a language model, whose answers
 * also have headings, and links and pictures of the shop; the store, for badges and descriptions; or its content pages,
 * which also hold our own elements.
 */
export type HtmlStrength = 'words' | 'answer' | 'strict' | 'content';

const STRICT = {
  USE_PROFILES: { html: true, svg: true, svgFilters: true },
  // Only content pages keep them. Elsewhere they are taken out with the boxes around them.
  ADD_TAGS: ['iframe'],
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'option'],
  // They open a layer over the page, press what belongs to it, or pass for a dialog.
  FORBID_ATTR: ['popover', 'popovertarget', 'popovertargetaction', 'command', 'commandfor', 'for', 'aria-modal'],
};

const WORDS = {
  ALLOWED_TAGS: ['b', 'strong', 'i', 'em', 'u', 'br', 'p', 'ul', 'ol', 'li'],
  ALLOWED_ATTR: [] as string[],
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
};

const OPTIONS = {
  words: WORDS,
  answer: {
    ...WORDS,
    ALLOWED_TAGS: [...WORDS.ALLOWED_TAGS, 'h3', 'h4', 'a', 'img'],
    ALLOWED_ATTR: ['href', 'src', 'alt', 'width', 'height'],
  },
  strict: STRICT,
  content: {
    ...STRICT,
    // Outside a form a button does what its action says, and nothing else.
    FORBID_TAGS: STRICT.FORBID_TAGS.filter((tag) => tag !== 'button'),
    // By the first, links and buttons find their actions.
    ADD_ATTR: ['qz-action-data', 'target', 'allowfullscreen'],
    CUSTOM_ELEMENT_HANDLING: {
      tagNameCheck: /^qz-elements\./,
      attributeNameCheck: /^(?!on|qz-element$)[a-z-]+$/,
      allowCustomizedBuiltInElements: false,
    },
  },
} satisfies Record<HtmlStrength, object>;

const ADDRESSES = ['href', 'src', 'poster'];

/** What is written into a page must not lie over the rest of it. Read as styles, since a text has many spellings. */
function keepInPlace(element: Element): void {
  const { style } = element as HTMLElement;
  for (const property of [...style]) {
    const value = style.getPropertyValue(property);
    // Margins below zero take an element elsewhere, also those that a variable holds.
    if (/^margin-(?!left|right)/.test(property) && (!value || value.includes('-'))) style.removeProperty(property);
  }
  // Tables are scrolled; a sentence has to end where the page does.
  if (style.whiteSpace === 'nowrap' && !element.closest('table')) style.removeProperty('white-space');
}

/** Where there is less room than a picture or a film asks for, it keeps its shape. */
function keepShape(element: HTMLElement): void {
  const { style, localName } = element;
  const isFrame = localName === 'iframe';
  const [width = 0, height = 0] = (['width', 'height'] as const).map((side) => {
    const size = style[side] || (isFrame ? element.getAttribute(side) : '');
    return /^[\d.]+(px)?$/.test(size ?? '') ? Number.parseFloat(size!) : 0;
  });
  // Higher frames hold forms and lists.
  if (!width || !height || (isFrame && height > width)) return;
  style.aspectRatio = `${width} / ${height}`;
  style.height = 'auto';
}

/** A table can't be narrower than its words: it is scrolled by itself, also by keys. */
function letScroll(table: HTMLElement): void {
  if (table.parentElement?.closest('table')) return;
  // In Safari, no limit holds for a table that has a width of its own.
  const [, width] = /^([\d.]+)(px)?$/.exec(table.style.width || table.getAttribute('width') || '') ?? [];
  if (Number(width)) table.style.width = `min(${width}px, 100%)`;
  const place = document.createElement('div');
  place.className = 'qz-wide-table';
  place.tabIndex = 0;
  table.replaceWith(place);
  place.append(table);
}

const isEmpty = ({ childElementCount, textContent }: Element): boolean => !childElementCount && !textContent.trim();

/** A frame goes with the boxes that gave it its shape, which would be holes. */
function removeFrame(frame: Element, text: Element): void {
  let around = frame.parentElement!;
  frame.remove();
  while (around !== text && isEmpty(around) && !around.matches('td, th')) {
    const box = around;
    around = box.parentElement!;
    box.remove();
  }
}

/** A frame of the page's own origin reaches into the page, whatever its sandbox says: only those of others may stay. */
function lockUp(frame: Element, text: Element): void {
  if (isForeignFrame(frame.getAttribute('src'))) {
    frame.setAttribute('sandbox', 'allow-forms allow-popups allow-presentation allow-same-origin allow-scripts');
  } else removeFrame(frame, text);
}

/** Frames of the page have names, too, and a button within a form would send that. */
function keepToItself(element: Element): void {
  for (const name of ADDRESSES) {
    const address = element.getAttribute(name);
    if (address) element.setAttribute(name, fromStoreSite(address));
  }
  if (!element.getAttribute('target')?.startsWith('_')) element.removeAttribute('target');
  if (element.localName === 'button') element.setAttribute('type', 'button');
  for (const { name } of [...element.attributes]) {
    // By these, our own scripts find what is ours.
    if (/^data-(qz-(?!attribute$)|hook$)/.test(name)) element.removeAttribute(name);
  }
}

/** What strangers wrote may come back in an answer: it leads nobody away, and no picture carries words to another host. */
function keepInShop(markup: Element): void {
  for (const link of markup.querySelectorAll('a')) {
    if (!isOwnPage(link.getAttribute('href'))) link.replaceWith(...link.childNodes);
  }
  for (const picture of markup.querySelectorAll('img')) {
    if (!isOwnPicture(picture.getAttribute('src'))) picture.remove();
  }
}

/** The only road by which markup from the server reaches the page: scripts, handlers and forms are taken out. */
export function cleanHtml(markup: string | null | undefined, strength: HtmlStrength = 'strict'): string {
  const clean = createPurifier.sanitize(markup ?? '', { ...OPTIONS[strength], RETURN_DOM: true }) as HTMLElement;
  if (strength === 'answer') keepInShop(clean);
  clean.querySelectorAll('*').forEach(keepToItself);
  for (const frame of clean.querySelectorAll('iframe')) {
    if (strength === 'content') lockUp(frame, clean);
    else removeFrame(frame, clean);
  }
  keepBands(clean);
  keepLayout(clean);
  clean.querySelectorAll('[style]').forEach(keepInPlace);
  clean.querySelectorAll<HTMLElement>('img, video, iframe').forEach(keepShape);
  clean.querySelectorAll('table').forEach(letScroll);
  keepNamesApart(clean);
  // By this mark style sheets tell what others wrote from elements of ours that stand in it, however deep.
  // A plain drawing lies in no way that needs it.
  const marked = clean.querySelectorAll(':not(svg:not([class]), svg *)');
  for (const element of marked) element.toggleAttribute('qz-written', true);
  return clean.innerHTML;
}
