import { errorText, NO_ANSWER } from './error-text';

/** Milliseconds between two tries. A page that is not looked at makes none. */
export const PAUSES = { shortest: 1_000, longest: 60_000 };
/** What has waited loads one after the other: a server that was down has all its shoppers back at once. */
const GAP_MS = 100;

const waiting = new Set<() => void>();
let askServer: (() => Promise<unknown>) | undefined;
let trying: AbortController | undefined;
let lostSince = 0;

/** Whether nobody answered. The shopper reads that he should check his connection. */
export const isUnanswered = (failure: unknown): boolean => errorText(failure) === NO_ANSWER;

/** Ends after the time, and at once when the phone finds its network again or the page is looked at. */
function pause(ms: number, stop?: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const over = new AbortController();
    const { signal } = over;
    const end = () => {
      clearTimeout(timer);
      over.abort();
      resolve();
    };
    const hope = () => {
      if (document.hidden) return;
      lostSince = Date.now();
      end();
    };
    const timer = setTimeout(() => document.hidden || end(), ms);
    window.addEventListener('online', hope, { signal });
    // The hidden frame of a merchant's page, through which everything is sent, has come back.
    window.addEventListener('QZ_ostrelWidgetReady', hope, { signal });
    document.addEventListener('visibilitychange', hope, { signal });
    stop?.addEventListener('abort', end, { signal });
  });
}

/** Asks once. A refusal is an answer, too. */
export async function hasLine(): Promise<boolean> {
  try {
    await askServer?.();
    return true;
  } catch (failure) {
    return !isUnanswered(failure);
  }
}

async function tryLine(): Promise<void> {
  if (trying) return;
  const { signal } = (trying = new AbortController());
  lostSince = Date.now();
  while (!signal.aborted) {
    if (await hasLine()) tellAnswer();
    const time = Math.min(Math.max((Date.now() - lostSince) / 4, PAUSES.shortest), PAUSES.longest);
    // Not all phones that were in the same train ask at the same moment.
    if (!signal.aborted) await pause(time * (0.75 + Math.random() / 2), signal);
  }
}

function stopTrying(): void {
  trying?.abort();
  trying = undefined;
}

/** How this page finds out whether the server answers. */
export function tryLineWith(ask: () => Promise<unknown>): void {
  askServer = ask;
}

/** The server has answered somebody: whatever waits for a line can load. */
export function tellAnswer(): void {
  if (!waiting.size) return;
  [...waiting].forEach((go, place) => setTimeout(go, place * GAP_MS));
  waiting.clear();
  stopTrying();
}

/**
 * Ends when the line is back. A line that only went silent tells nobody, so while somebody waits the server is asked a
 * small question now and then.
 *
 * @param failures how often this very request has failed before: one that never gets an answer, though others do, is
 *   sent less and less often
 */
export async function lineIsBack(failures = 0, stop?: AbortSignal): Promise<void> {
  await pause(Math.min(PAUSES.shortest * 2 ** failures, PAUSES.longest), stop);
  if (stop?.aborted || !askServer) return;
  await new Promise<void>((go) => {
    waiting.add(go);
    stop?.addEventListener('abort', () => {
      waiting.delete(go);
      if (!waiting.size) stopTrying();
      go();
    });
    void tryLine();
  });
}

/**
 * Whether something failed for want of a line that can't say so itself, such as an outside script or a frame. Ends when the
 * line is back.
 */
export async function wasLost(): Promise<boolean> {
  if (await hasLine()) return false;
  await lineIsBack();
  return true;
}

/**
 * Loads what only has to be known, and does so again by itself as long as nobody answers. Any other failure is the
 * caller's.
 *
 * @param onLost hears each time that no answer came, and may say so meanwhile
 * @param stop nobody waits for it any more: then the last failure is the answer
 */
export async function untilAnswered<T>(
  load: () => Promise<T>,
  { onLost, onBack, stop }: { onLost?: (failure: unknown) => void; onBack?: () => void; stop?: AbortSignal } = {},
): Promise<T> {
  for (let failures = 0; ; failures++) {
    try {
      return await load();
    } catch (failure) {
      if (stop?.aborted || !isUnanswered(failure)) throw failure;
      onLost?.(failure);
      await lineIsBack(failures, stop);
      if (stop?.aborted) throw failure;
      onBack?.();
    }
  }
}
