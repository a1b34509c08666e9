/*
 * Moves an order's goods to another store that the customer picks in a dialog. An order that isn't
 * for pickup needs a default address first; without one, a warning offers to choose an address and
 * the change ends there. The dialog's callback records the choice, and the move then runs under
 * the spinner. The caller gets the new store's id only if the move succeeds, so it can take
 * undefined to mean that nothing is to follow.
 */
import { Injectable, inject } from '@angular/core';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { CustomerService } from '../../account';
import { CartContents } from '../../core/cart/contents/cart-contents';
import type { Identifier } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { ModalInitiatorService } from '../../core/start/modal-initiator.service';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import { CartMover } from '../../locations';
import { CartToBuy } from '../strategies/cart/cart-to-buy';
import { OrderForm } from './order-form';
import { OrderWarnings } from './order-warnings';

/** Takes the order to another store of the app, with its goods. */
@Injectable()
export class StoreChange {
  private readonly cartToBuy = inject(CartToBuy);
  private readonly contents = inject(CartContents);
  private readonly customers = inject(CustomerService);
  private readonly form = inject(OrderForm);
  private readonly modals = inject(ModalInitiatorService);
  private readonly mover = inject(CartMover);
  private readonly spinner = inject(SpinnerService);
  private readonly warnings = inject(OrderWarnings);

  /** Gives the store where the goods are now; nothing when they stay where they are. */
  async showChangeStore(merchantIds: readonly Identifier[]): Promise<Identifier | undefined> {
    const { customer, merchant, offerType } = this.form;
    const address = customer().default_address;
    // Pickup goes on without an address; every other offer type stops here. Choosing an address in
    // the warning doesn't resume the change: this call still gives undefined, and the customer has
    // to start it again.
    if (offerType() !== 'pick_up' && !address) {
      await this.showMissingAddressWarning();
      return undefined;
    }
    const products = this.cartToBuy.products();
    let chosen: Identifier | undefined;
    await this.modals.openChangeStoreModalExternal({
      cartContent: this.contents.getCartItems(products[0]),
      merchant: merchant().id,
      merchantIds: merchantIds.filter((id) => !sameId(id, merchant().id)),
      offerType: offerType(),
      address,
      // Closing the dialog without a choice never runs this, so chosen stays undefined and the
      // check below ends the change.
      onMerchantCheckoutOptionSelected: (option) => {
        chosen = (option as { readonly merchant: { readonly id: Identifier } }).merchant.id;
      },
    });
    // Picking the present store counts as no change, and the mover isn't called.
    if (chosen === undefined || sameId(chosen, merchant().id)) return undefined;
    // The goods go first: were the app at the new store without them, nobody would know where they are.
    return (await this.spinner.during(this.mover.move(products, chosen))) ? chosen : undefined;
  }

  private showMissingAddressWarning(): Promise<void> {
    return this.warnings.openPaymentWarning({
      title: 'Checkout Options',
      subtitle: 'What would you like to do?',
      warningMsg: ['To offer you the best checkout options we need your address'],
      type: 'Payment_Deliver_Change_Warning',
      options: [
        { text: ['Select an address'], icon: faLocationDot, action: () => this.customers.showAddress('Payment') },
        { text: ['Do it later'], icon: faXmark, action: () => undefined },
      ],
    });
  }
}
