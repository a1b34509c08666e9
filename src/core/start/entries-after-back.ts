import { isOurs } from '../../shared/focus-place';

/**
 * Safari takes what the browser shall not fill in for a secret, and empties it when Back brings up its page
 * (bfcache), while the page itself goes on with what was there. Not so what may be filled in at that moment.
 */
export function keepEntriesAfterBack(): void {
  let kept: readonly Element[] = [];
  window.addEventListener('pagehide', () => {
    kept = [...document.querySelectorAll('[autocomplete=off]')].filter(isOurs);
    for (const field of kept) field.setAttribute('autocomplete', '');
  });
  window.addEventListener('pageshow', () => {
    for (const field of kept) field.setAttribute('autocomplete', 'off');
  });
}
