import type { BaseWidget } from '../base/base-widget';

export type ColourScheme = Readonly<Record<string, string>>;

/** Whatever takes over the store's colours: the buttons of the page, and its widgets. */
interface Coloured {
  setColorScheme(scheme: ColourScheme): unknown;
}

/** Everything that stands on this page, in the order in which it was made. Nothing ever leaves the lists. */
export const widgets: BaseWidget[] = [];
export const buttons: Coloured[] = [];

let pageScheme: ColourScheme | undefined;

export const pageColours = (): ColourScheme | undefined => pageScheme;

export function colourPage(scheme: ColourScheme): void {
  pageScheme = scheme;
  for (const one of [...buttons, ...widgets]) one.setColorScheme(scheme);
}
