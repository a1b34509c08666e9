import createPurifier from 'dompurify';

export type HtmlStrength = 'strict' | 'content';

const STRICT = {
  USE_PROFILES: { html: true, svg: true, svgFilters: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'option'],
};

/** Content pages also carry our own elements and the attributes by which their links find their actions. */
const CONTENT = {
  ...STRICT,
  ADD_ATTR: ['qz-action-data', 'target'],
  CUSTOM_ELEMENT_HANDLING: {
    tagNameCheck: /^qz-elements\./,
    attributeNameCheck: /^(?!on)[a-z-]+$/,
    allowCustomizedBuiltInElements: false,
  },
};

/** The only road by which markup from the server reaches the page: scripts, handlers, frames and forms are taken out. */
export function cleanHtml(markup: string | null | undefined, strength: HtmlStrength = 'strict'): string {
  return createPurifier.sanitize(markup ?? '', strength === 'strict' ? STRICT : CONTENT);
}
