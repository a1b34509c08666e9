import createPurifier from 'dompurify';
import { safeAddress } from '../../shared/leave-page';
import { keepNamesApart } from './own-names';
import { isOwnPage, isOwnPicture } from './own-sites';

/**
 * The author of the markup: customers, whose words may be stressed and set in lines; a language model, whose answers
 * also have headings, and links and pictures of the shop; the store, for badges and descriptions; or its content pages,
 * which also hold our own elements.
 */
export type HtmlStrength = 'words' | 'answer' | 'strict' | 'content';

const STRICT = {
  USE_PROFILES: { html: true, svg: true, svgFilters: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'option'],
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
    ADD_TAGS: ['iframe'],
    // By the first, links and buttons find their actions.
    ADD_ATTR: ['qz-action-data', 'target', 'allowfullscreen'],
    CUSTOM_ELEMENT_HANDLING: {
      tagNameCheck: /^qz-elements\./,
      attributeNameCheck: /^(?!on|qz-element$)[a-z-]+$/,
      allowCustomizedBuiltInElements: false,
    },
  },
} satisfies Record<HtmlStrength, object>;

/** What is written into a page must not lie over the rest of it. Read as styles, since a text has many spellings. */
function keepInPlace(element: Element): void {
  const { style } = element as HTMLElement;
  for (const property of ['position', 'z-index']) {
    if (style.getPropertyValue(property)) style.removeProperty(property);
  }
}

/** A frame of the page's own origin reaches into the page, whatever its sandbox says: only those of others may stay. */
function lockUp(frame: Element): void {
  const { protocol, origin } = new URL(safeAddress(frame.getAttribute('src')) ?? window.location.href);
  if (protocol !== 'https:' || origin === window.location.origin) frame.remove();
  else frame.setAttribute('sandbox', 'allow-forms allow-popups allow-presentation allow-same-origin allow-scripts');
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
  clean.querySelectorAll('[style]').forEach(keepInPlace);
  clean.querySelectorAll('iframe').forEach(lockUp);
  keepNamesApart(clean);
  return clean.innerHTML;
}
