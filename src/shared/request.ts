import { encodeBrackets } from './bracket-encoding';

/** One request as plain data, so that it can be handed to another window and sent from there. */
export interface RequestDescription {
  /** The HTTP method. */
  readonly type: string;
  readonly url: string;
  readonly data?: object;
  /** JSON is decoded, HTML is taken as text. */
  readonly dataType: 'json' | 'html';
  /** Without a word on credentials, cookies go to the page's own server only; `false` keeps them from that one too. */
  readonly xhrFields?: { readonly withCredentials?: boolean };
  /** Milliseconds after which no answer is expected any more, in place of what is usual. */
  readonly patience?: number;
}

/** Why a request failed. A plain record, because it crosses windows, where an error object would lose its fields. */
export interface RequestFailure {
  /** The HTTP status; 0 when no answer came. */
  readonly status: number;
  /** "abort" after the caller gave the request up, "timeout" when nobody answered, "parsererror" for no JSON. */
  readonly statusText: string;
  readonly responseText: string;
  readonly responseJSON?: unknown;
}

/** An answer to come. A request that this window sends itself can be given up. */
export type PendingAnswer<T> = Promise<T> & { abort?(): void };

const failure = (status: number, statusText: string, responseText = '', responseJSON?: unknown): RequestFailure => ({
  status,
  statusText,
  responseText,
  ...(responseJSON === undefined ? {} : { responseJSON }),
});

/** The failure of a request that no server answered. Elements offer another try after it. */
export const NO_ANSWER = failure(0, 'error');

/** The failure of a request that was never sent, because no server could understand it. */
export const unsendable = (reason: string): RequestFailure => failure(400, reason);

/** Nothing when the text is no JSON. */
export function parsed(text: string): unknown {
  try {
    return JSON.parse(text) as unknown;
  } catch {
    return undefined;
  }
}

/** On the poorest line a large list may need more than a minute, beside all else that a page loads. */
export const LONGEST_ANSWER_MS = 120_000;
/** Whoever has pressed a button waits for what it changes. Then it is looked up whether that was done. */
const LONGEST_CHANGE_MS = 60_000;
/** What such a line sends at least: a large upload gets as much longer as it takes. */
const SENT_PER_MS = 2;

/** An answer that has not begun by then got lost on the way. The next one gets twice the time, for the poorest lines. */
const SILENT_MS = 20_000;

const LEAVES_WITHIN_MS = 250;

/** Leaving a page cuts its requests off shortly before it is gone. Then nobody is told of a failure. */
export const untilLeft = () => new Promise((resolve) => setTimeout(resolve, LEAVES_WITHIN_MS));

/** What is only read is asked for again when the line went silent: it may long be back. */
async function readPatiently(address: string, request: RequestInit, { signal }: AbortController): Promise<Response> {
  for (let silence = SILENT_MS; ; silence *= 2) {
    const attempt = new AbortController();
    signal.addEventListener('abort', () => attempt.abort());
    const timer = setTimeout(() => attempt.abort(), silence);
    try {
      return await fetch(address, { ...request, signal: attempt.signal });
    } catch (failure) {
      if (signal.aborted || !attempt.signal.aborted) throw failure;
    } finally {
      clearTimeout(timer);
    }
  }
}

/** Sends a request and reads the whole answer. Fails when none comes: a server that went silent would keep us waiting. */
export async function exchange(
  address: string,
  request: RequestInit,
  { patience, control = new AbortController() }: { patience?: number; control?: AbortController } = {},
) {
  const isRead = (request.method ?? 'GET') === 'GET';
  const longest = patience ?? (isRead ? LONGEST_ANSWER_MS : LONGEST_CHANGE_MS);
  const size = typeof request.body === 'string' ? request.body.length : 0;
  const timer = setTimeout(() => control.abort('timeout'), longest + size / SENT_PER_MS);
  try {
    const response = await (isRead
      ? readPatiently(address, request, control)
      : fetch(address, { ...request, signal: control.signal }));
    return { response, text: await response.text() };
  } catch (failure) {
    await untilLeft();
    throw failure;
  } finally {
    clearTimeout(timer);
  }
}

const CREDENTIALS: Readonly<Record<string, RequestCredentials>> = { true: 'include', false: 'omit' };

function browserRequest({ type, url, data, dataType, xhrFields }: RequestDescription): [string, RequestInit] {
  const method = type.toUpperCase();
  const text = encodeBrackets(data, { nulls: 'empty' });
  const credentials = CREDENTIALS[String(xhrFields?.withCredentials)] ?? 'same-origin';
  const headers: Record<string, string> = dataType === 'json' ? { Accept: 'application/json, */*;q=0.1' } : {};
  if (method === 'GET') {
    return [text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url, { method, headers, credentials }];
  }
  headers['Content-Type'] = 'application/x-www-form-urlencoded; charset=UTF-8';
  return [url, { method, headers, credentials, body: text }];
}

async function answerOf(description: RequestDescription, control: AbortController): Promise<unknown> {
  const [address, options] = browserRequest(description);
  // Texts are mostly scripts that are loaded ahead, while shoppers wait for answers.
  const priority = description.dataType === 'html' ? 'low' : 'auto';
  const { patience } = description;
  const { response, text } = await exchange(address, { ...options, priority }, { patience, control }).catch(() => {
    throw control.signal.aborted ? failure(0, String(control.signal.reason)) : NO_ANSWER;
  });
  if (!response.ok) throw failure(response.status, response.statusText || 'error', text, parsed(text));
  if (response.status === 204) return undefined;
  if (description.dataType === 'html') return text;
  const json = parsed(text);
  if (json === undefined) throw failure(response.status, 'parsererror', text);
  return json;
}

/**
 * Sends a request: the data of a GET goes into the address, that of every other method into a form body, both with
 * bracket keys. Fails with a `RequestFailure`.
 */
export function sendRequest<T = unknown>(description: RequestDescription): PendingAnswer<T> {
  const control = new AbortController();
  const answer = answerOf(description, control) as Promise<T>;
  return Object.assign(answer, { abort: () => control.abort('abort') });
}
