/*
 * Turns a refusal about stock into a dialog. An effect watches the checkout messages, and once
 * they concern stock it reads the strategy's status and opens the storefront dialog with what was
 * ordered. A flag shared by all runs keeps a second dialog from opening over the first.
 */
import { Injectable, effect, inject, untracked } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { Product } from '../../core/models/product';
import { ToastService } from '../../core/toasts/toast.service';
import { openStorefrontDialog } from '../../locations';
import { errorText } from '../../shared/error-text';
import { CheckoutMessages } from '../framework/checkout-messages';
import type { CheckoutStrategy } from '../framework/checkout-strategy';

/** Shows what the store turns out to lack, with ways to go on. The next refusal waits until that dialog is closed. */
@Injectable()
export class MissingProducts {
  private readonly messages = inject(CheckoutMessages);
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private isOpen = false;

  /**
   * To be called in an injection context, which `effect` needs; the strategy has to be there by
   * the time a message is about stock.
   */
  follow(strategy: () => CheckoutStrategy | undefined): void {
    effect(() => {
      // Untracked, so that a change of the strategy or its status doesn't run the effect again:
      // the messages alone do.
      if (this.messages.isAboutStock()) untracked(() => void this.show(strategy()!));
    });
  }

  private async show({ status }: CheckoutStrategy): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    const { order, merchant, checkoutData } = status();
    try {
      // The order's products and the merchant come last and so win over fields of the same name in
      // the checkout data.
      await openStorefrontDialog(this.dialogs, { ...checkoutData, items: order as readonly Product[], merchant });
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
    // Reached after a failure too, since that is caught above; otherwise no dialog would open
    // again.
    this.isOpen = false;
  }
}
