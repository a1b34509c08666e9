/**
 * Loads what only has to be known. Safari cuts off whatever is under way when a page is left, and brings the page up
 * again as it was (bfcache): then it is asked for once more.
 */
export async function overBack<T>(load: () => Promise<T>): Promise<T> {
  let isBack = false;
  const note = ({ persisted }: PageTransitionEvent) => (isBack = persisted);
  window.addEventListener('pageshow', note);
  try {
    return await load();
  } catch (failure) {
    if (isBack) return overBack(load);
    throw failure;
  } finally {
    window.removeEventListener('pageshow', note);
  }
}
