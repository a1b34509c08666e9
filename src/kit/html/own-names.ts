const PREFIX = 'qz-markup-';
/** An attribute that is about other elements names them by themselves, or in an address. */
const LISTS: readonly string[] = ['aria-labelledby', 'aria-describedby', 'headers'];
const ADDRESS = /(^|url\(["']?)#([^"')]+)/g;

/** The name that an element of foreign markup bears in the page. */
export const ownName = (name: string): string => PREFIX + name;

/**
 * Gives the names in foreign markup a prefix: browsers publish each `id` and many a `name` as a member of `window`, where
 * scripts look for functions of the page. What refers to them within the markup goes along, such as the colours of a
 * drawing.
 */
export function keepNamesApart(markup: Element): void {
  const names = new Set<string>();
  for (const attribute of ['id', 'name']) {
    for (const element of markup.querySelectorAll(`[${attribute}]`)) {
      const name = element.getAttribute(attribute)!;
      names.add(name);
      element.setAttribute(attribute, ownName(name));
    }
  }
  if (!names.size) return;
  const renamed = (name: string) => (names.has(name) ? ownName(name) : name);
  for (const { attributes } of markup.querySelectorAll('*')) {
    for (const attribute of attributes) {
      if (LISTS.includes(attribute.name)) attribute.value = attribute.value.split(/\s+/).map(renamed).join(' ');
      else if (attribute.value.includes('#')) {
        attribute.value = attribute.value.replace(
          ADDRESS,
          (_, start: string, name: string) => `${start}#${renamed(name)}`,
        );
      }
    }
  }
}
