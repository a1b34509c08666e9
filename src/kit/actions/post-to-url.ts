import { isRefusal } from '../../core/rest/request-outcome';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { leadsElsewhere } from '../../shared/rest-path';
import { fieldsOf } from '../../shared/action-chain';
import { holdsSecret } from '../../shared/secret-field';

/** A value of the request: as it stands, or what a field of the page holds. */
interface PostedValue {
  readonly type: 'constant' | 'selector' | (string & {});
  readonly value?: unknown;
}

export interface PostToUrlParams {
  /** Relative to the REST root. */
  readonly endpoint_url: string;
  readonly post_data?: Readonly<Record<string, PostedValue>> | null;
  /** What the next action gets from the answer: `{ coupon_name: '{{response_data.coupon}}' }`. */
  readonly transform_success?: Readonly<Record<string, unknown>> | null;
}

/** How the page that performs the action reaches the server and the visitor. */
export interface PostToUrlPage {
  post(path: string, body: Readonly<Record<string, unknown>>): PromiseLike<unknown>;
  showError(message: string): void;
}

const FAILED = 'Something bad happened, please try again.';
const PLACEHOLDER = /\{\{(.+?)\}\}/g;

function fieldValue(selector: unknown): unknown {
  try {
    const field = document.querySelector(String(selector));
    return field && !holdsSecret(field) ? (field as HTMLInputElement).value : undefined;
  } catch {
    Logger.error(`[postToURL] "${String(selector)}" is no selector`);
    return undefined;
  }
}

function bodyOf(values: PostToUrlParams['post_data']): Readonly<Record<string, unknown>> {
  const body = Object.entries(values ?? {}).map(([key, { type, value }]) => {
    if (type === 'selector') return [key, fieldValue(value)] as const;
    return [key, type === 'constant' ? value : undefined] as const;
  });
  return Object.fromEntries(body.filter(([, value]) => value !== undefined));
}

const memberOf = (value: unknown, name: string): unknown => {
  const record = Object(value ?? {}) as Readonly<Record<string, unknown>>;
  return Object.hasOwn(record, name) ? record[name] : undefined;
};

/** Looks the placeholder's path up. Nothing in it is ever run. */
function lookUp(path: string, data: unknown): string {
  const [root, ...steps] = path.trim().split('.');
  const found = root === 'response_data' ? steps.reduce(memberOf, data) : undefined;
  return found == null ? '' : String(found as string);
}

const filledIn = (template: unknown, data: unknown): unknown =>
  typeof template === 'string' ? template.replace(PLACEHOLDER, (_, path: string) => lookUp(path, data)) : template;

/**
 * Posts what content of the server asks for, and gives the next action what it needs of the answer. The request carries
 * the visitor's session, so it goes nowhere but to the REST calls.
 */
export async function postToUrl(params: PostToUrlParams, page: PostToUrlPage): Promise<object> {
  let answer: unknown;
  try {
    const path = String(params.endpoint_url ?? '').replace(/^\//, '');
    if (!path || /^[\\/]|:/.test(path) || leadsElsewhere(path)) throw new TypeError(`"${path}" is no path of a call`);
    answer = await page.post(path, bodyOf(params.post_data));
  } catch (failure) {
    const isRefused = isRefusal(failure);
    if (!isRefused) Logger.error('[postToURL] The request failed:', failure);
    const message = isRefused ? errorText(failure) : FAILED;
    page.showError(message);
    // eslint-disable-next-line no-restricted-syntax -- pages and frames get it as it is
    throw `Failed posting the request: ${message}`;
  }
  const next = Object.entries(params.transform_success ?? {}).map(([key, value]) => [key, filledIn(value, answer)]);
  return { ...fieldsOf(params), ...Object.fromEntries(next) };
}
