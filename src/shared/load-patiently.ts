/** How long to wait before asking again for code that did not arrive. */
const RETRY_MS = [1_000, 4_000, 15_000, 60_000];

/** Ends after the time, or as soon as the phone is online again. */
const pause = (ms: number) =>
  new Promise<void>((over) => {
    const timer = setTimeout(end, ms);
    window.addEventListener('online', end);
    function end() {
      clearTimeout(timer);
      window.removeEventListener('online', end);
      over();
    }
  });

/**
 * Loads code that somebody waits for. A phone that lost its connection finds it again.
 *
 * @param onDelay called when it did not come at once
 */
export async function loadPatiently<T>(load: () => Promise<T>, onDelay?: () => void): Promise<T> {
  for (const wait of RETRY_MS) {
    try {
      return await load();
    } catch {
      onDelay?.();
      await pause(wait);
    }
  }
  return load();
}
