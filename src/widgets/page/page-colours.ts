import type { ColourScheme } from '../../shared/colours';
import type { BaseWidget } from '../base/base-widget';
import type { BuyButton } from '../buttons/buy-button';

/** Everything that stands on this page, in the order in which it was made. Nothing ever leaves the lists. */
export const widgets: BaseWidget[] = [];
export const buttons: BuyButton[] = [];

let pageScheme: ColourScheme | undefined;

export const pageColours = (): ColourScheme | undefined => pageScheme;

export function colourPage(scheme: ColourScheme): void {
  pageScheme = scheme;
  for (const one of [...buttons, ...widgets]) one.setColorScheme(scheme);
}
