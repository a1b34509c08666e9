import { getLocationHash, getQueryStringParam, hashWith } from '../../shared/location-parameters';

const KEY = 'product-id';

/** Pages that route by their hash would take any other change of it for a step of the shopper's, and draw themselves anew. */
function write(hash: string): void {
  const { pathname, search } = window.location;
  window.history.replaceState(window.history.state, '', pathname + search + hash);
}

/** The page's address names the product that is shown over the page. */
export const nameProduct = (id: unknown): void => write(hashWith(KEY, id).replace(/^#?/, '#'));

export function forgetProduct(): void {
  if (getQueryStringParam(KEY))
    write(
      getLocationHash()
        .replace(/[&?!]*product-id=[^&?]*/, '')
        .replace(/^#$/, ''),
    );
}
