import { NO_ANSWER, type RequestFailure } from '../../shared/request';
import { sdkNamespace } from '../namespace';

interface PageCall {
  readonly name: string;
  readonly data?: unknown;
  send(): void;
  fail(reason: RequestFailure): void;
}

/**
 * The calls of a merchant's page that nobody has answered yet. Posted while its inner frame can't hear them they would
 * be lost, or, on a page that has no frame at all, come back to the page itself. All copies of this code on a page share
 * them.
 */
export interface HeldCalls {
  state: 'waiting' | 'open' | 'missing';
  /** The window that calls go to while they pass. */
  listener?: Window | null;
  readonly waiting: Set<PageCall>;
  readonly sent: Set<PageCall>;
}

const held = (): HeldCalls | undefined => sdkNamespace().heldCalls;

/** Nothing while the page has taken the frame out. */
const innerWindow = (): Window | null | undefined => sdkNamespace().iframe?.frame?.contentWindow;

const READING = /^(SDK_(?!setAPIHost)|retrieve|get|initInner)/;

/** Whether a second call does no more than the first one would have done. */
function isRepeatable({ name, data }: PageCall): boolean {
  const { method = 'GET' } = (data ?? {}) as { method?: unknown };
  return READING.test(name) && String(method).toUpperCase() === 'GET';
}

function failAll(calls: Set<PageCall>): void {
  for (const call of [...calls]) call.fail(NO_ANSWER);
}

/** From now on the page's calls wait for its inner frame. */
export function holdCalls(): void {
  sdkNamespace().heldCalls ??= { state: 'waiting', waiting: new Set(), sent: new Set() };
}

/** Takes a call that can't be heard now. Says whether it did. */
export function holdBack(call: PageCall): boolean {
  if (held()?.state === 'open' && held()!.listener !== innerWindow()) loseCalls();
  const { state, waiting, sent } = held() ?? {};
  if (state === 'missing') call.fail(NO_ANSWER);
  else (state === 'waiting' ? waiting : sent)?.add(call);
  return state !== undefined && state !== 'open';
}

/** The call has its answer. */
export function letGo(call: PageCall): void {
  held()?.waiting.delete(call);
  held()?.sent.delete(call);
}

export const isWaiting = (name: string): boolean => [...(held()?.waiting ?? [])].some((call) => call.name === name);

/** Lets calls pass. Those that waited follow, in their order, when the caller runs the function that it gets. */
export function letCallsPass(): () => void {
  holdCalls();
  const calls = held()!;
  calls.state = 'open';
  calls.listener = innerWindow();
  return () => {
    for (const call of [...calls.waiting]) {
      letGo(call);
      calls.sent.add(call);
      call.send();
    }
  };
}

/**
 * The document that heard the calls so far is gone, and with it their answers. What only reads is asked again of the
 * next one, like all that comes now. The rest fails: nobody knows whether it was done.
 */
export function loseCalls(): void {
  const calls = held();
  if (!calls) return;
  calls.state = 'waiting';
  for (const call of [...calls.sent].filter(isRepeatable)) {
    letGo(call);
    calls.waiting.add(call);
  }
  failAll(calls.sent);
}

/** The inner frame did not come: whoever waits hears it. It may still come later. */
export function failCalls(): void {
  const calls = held();
  if (calls?.state !== 'waiting') return;
  calls.state = 'missing';
  failAll(calls.waiting);
}
