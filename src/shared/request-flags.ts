/**
 * What the page wants added to requests of this path. Browsers publish elements under their ids on the window, so
 * something else than the page's function may stand there.
 */
export function makeQzRequestFlags(path: string): Record<string, unknown> | undefined {
  const make = window.ostrelWidgetMakeQzRequestFlags;
  return typeof make === 'function' ? make(path) : undefined;
}
