/*
 * Reads the product record that a page carries in its "ostrel-object" element and publishes the
 * readers as `metadata` on the namespace. The page's own record comes first; when it is empty or
 * has a truthy `error`, `getMetaData` asks for the server's record through a remote function
 * instead. Records in the old format are cut down to their product names before that choice is
 * made.
 */
import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';
import { log } from '../utilities/values';

type PageRecord = Record<string, unknown>;

const OLD_FIELDS = ['products', 'producers', 'sideBar', 'relatedProducts', 'noShow'];

/**
 * An empty list is truthy, so `{"products":[]}` counts as old, yields no names and ends as `{}`.
 */
const _isOldMetaDataFormat = (record: PageRecord): boolean => OLD_FIELDS.some((field) => Boolean(record[field]));

function _parseOldMetaDataFormat({ products }: PageRecord): { names: string[] } | undefined {
  const names = (Array.isArray(products) ? products : [])
    .map((product: { name?: string } | null) => product?.name)
    .filter((name): name is string => Boolean(name));
  if (!names.length) return undefined;
  log('Processed an old metadata format:');
  return { names };
}

/** What the page says of the product that it is about. It never throws: merchants write this by hand. */
function getPageMetaData(): PageRecord {
  const text = document.getElementsByName('ostrel-object')[0]?.getAttribute('content');
  try {
    if (text == null) throw new Error('The page has no element named "ostrel-object" with a content');
    const parsed = JSON.parse(text) as PageRecord;
    // JSON `null` parses without complaint, but reading a field of it throws here, so it ends in
    // the catch with `raw` set to "null".
    const isOld = _isOldMetaDataFormat(parsed);
    if (isOld) log('This is an old metadata format.');
    const found = isOld ? _parseOldMetaDataFormat(parsed) : parsed;
    log('Got page metadata:');
    return found || {};
  } catch (failure) {
    log('Failed parsing metadata:', failure);
    return { error: (failure as Error).message, ...(text == null ? {} : { raw: text }) };
  }
}

/** What the server keeps for a page. */
const getWidgetInputData = (url: string): Promise<unknown> => remoteFunctions().call('getWidgetInputData', url);

async function getMetaData(url: string): Promise<unknown> {
  const own = getPageMetaData();
  return Object.keys(own).length && !own['error'] ? own : getWidgetInputData(url);
}

export const pageMetadata = {
  getPageMetaData,
  getWidgetInputData,
  getMetaData,
  _isOldMetaDataFormat,
  _parseOldMetaDataFormat,
};

export function installPageMetadata(): void {
  sdkNamespace()['metadata'] = pageMetadata;
}
