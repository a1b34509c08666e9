import { lineIsBack } from './line';

/** With a line, code that did not come this often in a minute will not come at all. */
const TRIES = 6;

/**
 * Loads code that somebody waits for. A phone that lost its connection finds it again.
 *
 * @param onDelay called when it did not come at once
 */
export async function loadPatiently<T>(load: () => Promise<T>, onDelay?: () => void): Promise<T> {
  for (let failures = 0; failures < TRIES; failures++) {
    try {
      return await load();
    } catch {
      onDelay?.();
      await lineIsBack(failures);
    }
  }
  return load();
}
