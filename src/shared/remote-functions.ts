import type { Answer, CartNotices, Given } from './frame-calls';
import { plainData } from './plain-data';
import type { Sender } from './window';

/**
 * Calls a function that another frame, or the phone app's shell, has registered. Only plain data crosses windows.
 * Without the widget layer nobody answers, and the call gives nothing.
 *
 * @param sameFrame whether the function is served in this window instead of another one
 */
export async function callRemote<R = unknown>(name: string, data?: unknown, sameFrame = false): Promise<R | undefined> {
  const remote = window.ostrelWidget?.utils?.remote_function;
  return (await remote?.call(name, plainData(data), sameFrame)) as R | undefined;
}

/** Tells the cart of the merchant's page, or asks it, from whichever frame. */
export const tellCart = <Name extends keyof CartNotices>(
  name: Name,
  ...[data]: Given<CartNotices[Name]>
): Promise<Answer<CartNotices[Name]> | undefined> => callRemote(`Cart_${name}`, data);

/** @param answersHere whether callers in this window get their answer, also where the page has frames */
export function registerRemote(
  name: string,
  handler: (data: never, sender: Sender) => unknown,
  answersHere = false,
): void {
  window.ostrelWidget?.utils?.remote_function?.register(name, handler, answersHere);
}
