/**
 * Turns a function that only makes sense in the phone app into one that does nothing and gives nothing elsewhere.
 * The configuration is read at each call, because it may arrive after the services.
 */
export function mobileAppOnly<A extends unknown[], R>(
  action: (...parameters: A) => R,
): (...parameters: A) => R | undefined {
  return (...parameters) => (window.qzGlobalConfig?.isMobileApp ? action(...parameters) : undefined);
}
