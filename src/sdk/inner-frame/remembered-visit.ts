import { readCookie } from '../../shared/cookies';
import { generateGuid } from '../../shared/guid';

const VISIT = 'qz_visit';
const YEAR = 31_536_000;
/** Kept on a site of another domain, and else on one of the shop's own. */
const ALLOWED = ['SameSite=None; Secure; Partitioned', 'SameSite=Lax'];

/**
 * Names the visit as long as the browser keeps this host's cookies: then the server knows its visitor again. Nothing where
 * each page is a new visit.
 */
export function rememberedVisit(): string | undefined {
  const name = readCookie(VISIT) ?? generateGuid();
  for (const attributes of ALLOWED) {
    document.cookie = `${VISIT}=${name}; path=/; max-age=${YEAR}; ${attributes}`;
    if (readCookie(VISIT) === name) return name;
  }
  return undefined;
}
