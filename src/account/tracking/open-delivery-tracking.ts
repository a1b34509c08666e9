/*
 * Opens the delivery tracking in a dialog and hands it `data`, which the component reads through
 * `DIALOG_DATA`. The dynamic import runs only on opening, so the component and its map code
 * needn't be loaded before.
 */
import type { DialogOpener } from '../../core/dialogs/dialog-opener';
import { loadPatiently } from '../../shared/load-patiently';
import type { ConfirmationDetails } from '../confirmation/confirmation-details';

/** Shows above the page where an order is on its way. */
export function openDeliveryTracking(dialogs: DialogOpener, data: ConfirmationDetails): void {
  const load = () => loadPatiently(() => import('./delivery-tracking-modal.component'));
  void dialogs.open(async () => (await load()).DeliveryTrackingModalComponent, {
    data,
    width: '850px',
    height: '1090px',
    maxWidth: '100%',
    panelClass: 'delivery-tracking',
    ariaLabel: 'Delivery tracking',
  });
}
