import type { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { MapPlace, PlaceAddress } from '../address/place-address';

/** Asks the shopper where his goods should go; gives nothing when he leaves it as it is. */
export const openLocationPicker = (
  dialogs: DialogOpener,
  disableClose = false,
): Promise<MapPlace | PlaceAddress | undefined> =>
  dialogs.open(
    () =>
      import('./global-location-picker-popup.component').then((module) => module.GlobalLocationPickerPopupComponent),
    { panelClass: 'round-popup', disableClose },
  );
