const OUTWARDS = ['width', 'max-width', 'min-width', 'left', 'right', 'margin-left', 'margin-right', 'transform'];

/**
 * Editors have bands go from one edge of the window to the other. That works in the middle of a page without a scroll bar;
 * all others it would widen, or lie over what stands beside the text. So a band stays in its column. Its ground has a name,
 * by which a text that has the page to itself lets it go on.
 */
export function keepBands(text: Element): void {
  for (const { style } of text.querySelectorAll<HTMLElement>('[style*="vw"]')) {
    if (!/50vw/.test(style.marginLeft) && style.width !== '100vw') continue;
    for (const property of OUTWARDS) style.removeProperty(property);
    if (style.position === 'relative') style.setProperty('--qz-band', style.backgroundColor || 'transparent');
  }
}
