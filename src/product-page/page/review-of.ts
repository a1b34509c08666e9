import type { BadgeRecord } from '../../product';

/** The short name of the reviewer behind a mark, by which his review is found on the page. */
export function reviewOf({ badge_html }: BadgeRecord): string | undefined {
  // A document of its own runs and loads nothing.
  const drawn = new DOMParser().parseFromString(badge_html ?? '', 'text/html');
  const names = Array.from(drawn.querySelectorAll('span.qz-review-name'), ({ textContent }) => textContent ?? '');
  return names.find((name) => /^\w{1,3}$/.test(name));
}
