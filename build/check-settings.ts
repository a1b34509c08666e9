import { isRecord } from '../src/shared/is-record.ts';
import { type ClientSettings, settings as samples } from '../src/shared/settings.ts';

type Name = keyof ClientSettings;

/** What each text of a setting has to look like. */
interface Form {
  readonly pattern: RegExp;
  readonly words: string;
}

const HOST: Form = { pattern: /^(https?:\/\/.*[^/])?$/, words: 'begins with https:// and ends without a slash' };
const HOST_NAME: Form = { pattern: /^[^/]*$/, words: 'names hosts without https:// and slashes' };
/** Browsers would look for anything else in the page's own folder. */
const ADDRESS: Form = { pattern: /^$|^(https?:\/)?\//, words: "begins with https://, or on the shop's host with /" };
/** Paths are put behind it. */
const FOLDER: Form = { pattern: /^((https?:\/)?\/.*[^/])?$/, words: `${ADDRESS.words}, and ends without a slash` };

const FORMS: Partial<Record<Name, Form>> = {
  defaultApiKey: { pattern: /./, words: "can't be empty" },
  googlePayEnvironment: { pattern: /^(TEST|PRODUCTION)$/, words: 'is TEST or PRODUCTION' },
  apiHosts: HOST,
  widgetHosts: HOST,
  pictureHosts: ADDRESS,
  websocketHosts: HOST_NAME,
  appScriptHosts: HOST_NAME,
  assetHost: FOLDER,
  cardLogosHost: FOLDER,
  adyenHosts: FOLDER,
  braintreeLibrary: FOLDER,
  googleFontsService: FOLDER,
  mapsSite: FOLDER,
  mapsPictures: ADDRESS,
  platformSite: ADDRESS,
  responsibleDrinkingPage: ADDRESS,
};
const formOf = (name: Name): Form | undefined => FORMS[name] ?? (name.endsWith('Script') ? ADDRESS : undefined);

/** These hold for every installation. */
const COMMON: readonly Name[] = ['facebookShareAddress', 'xShareAddress'];
/** Records whose names the installation chooses. */
const FREE: readonly Name[] = ['adyenHosts', 'scriptIntegrity'];

/** What is wrong with a value that stands in the place of such a sample; nothing when it fits. */
function fault(name: string, value: unknown, sample: unknown, form?: Form): string | undefined {
  if (sample === undefined) return `there is no setting "${name}"`;
  if (Array.isArray(sample)) {
    if (!Array.isArray(value) || value.some((one) => typeof one !== 'string')) return `"${name}" is a list of texts`;
    return value.map((one) => fault(name, one, '', form)).find(Boolean);
  }
  if (!isRecord(sample)) {
    if (typeof value !== typeof sample) return `"${name}" is a ${typeof sample === 'string' ? 'text' : typeof sample}`;
    return form && !form.pattern.test(value as string) ? `"${name}" ${form.words}` : undefined;
  }
  if (!isRecord(value)) return `"${name}" is a record`;
  const isFree = FREE.includes(name as Name);
  return Object.entries(value)
    .map(([part, content]) => fault(`${name}.${part}`, content, isFree ? '' : sample[part], form))
    .find(Boolean);
}

/** What is wrong with the settings of an installation, a line for each. */
export const settingsFaults = (given: unknown): string[] =>
  isRecord(given)
    ? Object.entries(given).flatMap(
        ([name, value]) => fault(name, value, samples[name as Name], formOf(name as Name)) ?? [],
      )
    : ['it is no record of settings'];

const isEmpty = (value: unknown): boolean =>
  isRecord(value) ? Object.values(value).every(isEmpty) : (value as string).length === 0;

/** What a build takes from the sample store, because the installation doesn't say otherwise. */
export const leftToSample = (given: object): string[] =>
  Object.entries(samples)
    .filter(([name, value]) => !(name in given) && !COMMON.includes(name as Name) && !isEmpty(value))
    .map(([name]) => name);
