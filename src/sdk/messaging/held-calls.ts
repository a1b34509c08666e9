import { NO_ANSWER, type RequestFailure } from '../../shared/request';
import { sdkNamespace } from '../namespace';

interface HeldCall {
  send(): void;
  fail(reason: RequestFailure): void;
}

/**
 * Calls of a merchant's page that its inner frame can't hear yet. Posted at once they would be lost, or, on a page that
 * has no frame at all, come back to the page itself. All copies of this code on a page share them.
 */
export interface HeldCalls {
  state: 'waiting' | 'open' | 'missing';
  calls: HeldCall[];
}

/** From now on the page's calls wait for its inner frame. */
export function holdCalls(): void {
  sdkNamespace().heldCalls ??= { state: 'waiting', calls: [] };
}

/** Takes a call that can't be heard now. Says whether it did. */
export function holdBack(call: HeldCall): boolean {
  const held = sdkNamespace().heldCalls;
  if (held?.state === 'waiting') held.calls.push(call);
  else if (held?.state === 'missing') call.fail(NO_ANSWER);
  else return false;
  return true;
}

/** Lets calls pass. Those that waited follow, in their order, when the caller runs the function that it gets. */
export function letCallsPass(): () => void {
  const held = (sdkNamespace().heldCalls ??= { state: 'open', calls: [] });
  held.state = 'open';
  return () => held.calls.splice(0).forEach((call) => call.send());
}

/** The inner frame did not come: whoever waits hears it. It may still come later. */
export function failCalls(): void {
  const held = sdkNamespace().heldCalls;
  if (held?.state !== 'waiting') return;
  held.state = 'missing';
  held.calls.splice(0).forEach((call) => call.fail(NO_ANSWER));
}
