import { getLocationHash, getQueryStringParam, hashWith } from '../../shared/location-parameters';

const KEY = 'product-id';

/** Pages that route by their hash would take any other change of it for a step of the shopper's, and draw themselves anew. */
function write(hash: string): void {
  const { pathname, search } = window.location;
  window.history.replaceState(window.history.state, '', pathname + search + hash);
}

let isShown = false;

/** The page's address names the product that is shown over the page. */
export function nameProduct(id: unknown): void {
  isShown = true;
  write(hashWith(KEY, id).replace(/^#?/, '#'));
}

/** Panels are closed from the start, and a link's product has yet to be read from the address then. */
export function forgetProduct(): void {
  if (isShown && getQueryStringParam(KEY))
    write(
      getLocationHash()
        .replace(/[&?!]*product-id=[^&?]*/, '')
        .replace(/^#$/, ''),
    );
}
