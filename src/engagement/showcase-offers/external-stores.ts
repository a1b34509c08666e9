/*
 * Finds shops for a product by joining two JSON files on the store key: one for the product with
 * the addresses, and a shared one that describes the shops. A shop drops out when its address is
 * not accepted, when its description has no name, or when it is closed for the state. A file that
 * cannot be read counts as empty.
 */
import type { Identifier } from '../../core/models/product-record';
import { isOwnPicture } from '../../kit/html/own-sites';
import { assetAddress } from '../../shared/assets';
import { isRecord } from '../../shared/is-record';
import { safeAddress } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { restPath } from '../../shared/rest-path';
import { type ShowcaseProductOffer, colourFrom } from './showcase-offer';

/**
 * Covers the request and the reading of its body. After ten seconds both are aborted, and `read`
 * gives an empty record.
 */
const ANSWER_MS = 10_000;

type Entries = Readonly<Record<string, unknown>>;

/** Most products have no such file. */
async function read(path: string): Promise<Entries> {
  try {
    const answer = await fetch(assetAddress(path), { credentials: 'omit', signal: AbortSignal.timeout(ANSWER_MS) });
    // An answer such as 404 is no failure here: it gives an empty record without a warning.
    const content: unknown = answer.ok ? await answer.json() : undefined;
    return isRecord(content) ? content : {};
  } catch (failure) {
    Logger.warn(`The file ${path} could not be read`, failure);
    return {};
  }
}

/** Others write these files: what they lead to is a site with a certificate, or one of our own. */
function outside(address: unknown): string | undefined {
  const safe = address ? safeAddress(address) : undefined;
  return safe && (safe.startsWith('https:') || isOwnPicture(safe)) ? safe : undefined;
}

/**
 * Gives a list of one or none, so that `flatMap` drops what was refused.
 */
function offerOf(storeKey: string, address: unknown, reference: unknown, state: string): ShowcaseProductOffer[] {
  const productUrl = outside(address);
  if (!productUrl || !isRecord(reference) || typeof reference['name'] !== 'string') return [];
  const { name, logo, merchantColorBackground, unavailable_states: closed } = reference;
  if (Array.isArray(closed) && closed.includes(state)) return [];
  // A logo or colour that is not accepted is left out, and the offer stays.
  return [
    { storeKey, name, logo: outside(logo), merchantColorBackground: colourFrom(merchantColorBackground), productUrl },
  ];
}

/** Shops outside the platform that sell a product and send it to a state. */
export async function getExternalStores(
  productId: Identifier,
  findState: () => Promise<string | null | undefined>,
): Promise<readonly ShowcaseProductOffer[]> {
  const addresses = Object.entries(await read(restPath`destinations-external-stores/${productId}.json`));
  // The shared file is fetched only when the product has entries to look up.
  const references = addresses.length ? await read('destinations-external-stores/references.json') : {};
  const state = await findState();
  // Without a state the closed ones cannot be told apart, so no shop is offered.
  if (!state) return [];
  // `hasOwn` keeps a store key such as `constructor` from finding what every object inherits.
  return addresses.flatMap(([key, address]) =>
    offerOf(key, address, Object.hasOwn(references, key) ? references[key] : undefined, state),
  );
}
