import type { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Invoice } from '../../lines';

/** Whether the customer may pay it here, as far as this page can tell. */
export const canPayNow = (
  { canBePaid, uncoveredAmount }: Invoice,
  { paymentMethodsConfig }: ConfigManagerService,
): boolean => paymentMethodsConfig.invoicePaymentAllowed && canBePaid && uncoveredAmount > 0;
