import { NO_ANSWER, type RequestFailure } from '../../shared/request';
import { sdkNamespace } from '../namespace';

interface PageCall {
  readonly name: string;
  readonly data?: unknown;
  isSent?: boolean;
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
  readonly calls: Set<PageCall>;
}

/** Nothing while the page has taken the frame out. */
const innerWindow = ({ iframe } = sdkNamespace()): Window | null | undefined => iframe?.frame?.contentWindow;

/** From now on the page's calls wait for its inner frame. */
export function holdCalls(): HeldCalls {
  return (sdkNamespace().heldCalls ??= { state: 'waiting', calls: new Set() });
}

/** Takes a call that can't be heard now. Says whether it did. */
export function holdBack(call: PageCall): boolean {
  const namespace = sdkNamespace();
  const present = namespace.heldCalls;
  if (!present) return false;
  if (present.state === 'open' && present.listener !== innerWindow(namespace)) loseCalls();
  present.calls.add(call);
  if (present.state === 'missing') call.fail(NO_ANSWER);
  return !(call.isSent = present.state === 'open');
}

/** The call has its answer. */
export const letGo = (call: PageCall): unknown => sdkNamespace().heldCalls?.calls.delete(call);

export const isWaiting = (name: string): boolean =>
  [...holdCalls().calls].some((call) => call.name === name && !call.isSent);

/** Lets calls pass. Those that waited follow, in their order, when the caller runs the function that it gets. */
export function letCallsPass(): () => void {
  const present = holdCalls();
  present.state = 'open';
  present.listener = innerWindow();
  return () => {
    for (const call of present.calls) {
      if (call.isSent) continue;
      call.isSent = true;
      call.send();
    }
  };
}

const READING = /^(SDK_(?!setAPIHost)|retrieve|get|initInner)/;

/** Whether a second call does no more than the first one would have done. */
function isRepeatable({ name, data }: PageCall): boolean {
  const { method = 'GET' } = (data ?? {}) as { method?: unknown };
  return READING.test(name) && String(method).toUpperCase() === 'GET';
}

/**
 * The document that heard the calls so far is gone, and with it their answers. What only reads is asked again of the
 * next one, like all that comes now. The rest fails: nobody knows whether it was done.
 */
export function loseCalls(): void {
  const present = holdCalls();
  present.state = 'waiting';
  for (const call of present.calls) {
    if (call.isSent && !isRepeatable(call)) call.fail(NO_ANSWER);
    call.isSent = false;
  }
}

/** The inner frame did not come: whoever waits hears it. It may still come later. */
export function failCalls(): void {
  const present = holdCalls();
  if (present.state !== 'waiting') return;
  present.state = 'missing';
  for (const call of present.calls) call.fail(NO_ANSWER);
}
