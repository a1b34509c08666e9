import { convertColours } from '../../shared/colours';
import { storeFonts } from '../../shared/fonts';
import { sdkNamespace } from '../namespace';
import { widgetColorScheme } from './color-scheme';

/** Lets the widgets of this window take over the store's colours and fonts. */
export function installStyle(): void {
  Object.assign((sdkNamespace().utils ??= {}), {
    ...storeFonts,
    color_scheme: widgetColorScheme(),
    convertColorScheme: convertColours,
  });
}
