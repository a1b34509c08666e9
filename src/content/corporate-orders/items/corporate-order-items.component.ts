/*
 * Runs the step in which the gifts are chosen, and lets the shopper go on only when the shared
 * OrderGoods has nothing left to wait for. Continue merely sets a flag, and an effect that watches
 * it together with the goods does the leaving. Another effect loads the content to choose from,
 * and replacing the gifts by the cart needs a confirmation first.
 */
import { ChangeDetectionStrategy, Component, effect, inject, input, output, signal, untracked } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { ContainerRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import { MoneyPipe, formatMoney } from '../../../kit/display/money.pipe';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { ContainerComponent } from '../../tree/container.component';
import type { CorporateOrder } from '../order/corporate-order';
import { OrderGoods } from '../order/order-goods';
import { LeftOutExtrasComponent } from '../wizard/left-out-extras.component';
import { NavigationButtonsComponent } from '../wizard/navigation-buttons.component';

/** The first step: what everybody gets. It is chosen into the ordinary cart, and the order follows that. */
@Component({
  selector: 'qz-corporate-order-items',
  imports: [
    ContainerComponent,
    LeftOutExtrasComponent,
    LoadFailureComponent,
    MoneyPipe,
    NavigationButtonsComponent,
    SpinnerComponent,
  ],
  templateUrl: './corporate-order-items.component.html',
  styleUrl: '../wizard/step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrderItemsComponent {
  readonly corporateOrder = input.required<CorporateOrder>();
  readonly merchantId = input.required<Identifier>();
  /** The content of the store to choose from. */
  readonly containerId = input<Identifier>();
  readonly onContinueClicked = output();

  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);
  private readonly vornNet = inject(VornNetService);
  protected readonly goods = inject(OrderGoods);
  protected readonly content = latestLoad<ContainerRecord>();
  /** The shopper wants to go on, as soon as the server has what he has chosen. */
  private readonly isLeaving = signal(false);

  constructor() {
    effect(() => {
      // Both inputs are read outside untracked(), so a change of either loads the content again.
      // What the load itself reads must not do so.
      const [merchantId, containerId] = [this.merchantId(), this.containerId()];
      untracked(() => void this.content.run(() => this.vornNet.getWebContainer(merchantId, containerId)));
    });
    effect(() => {
      // Runs again when the flag or the waiting changes, so the shopper leaves at once or when the
      // save has ended. What leave() reads is kept from starting it, too.
      if (this.isLeaving() && !this.goods.isWaiting()) untracked(() => this.leave());
    });
  }

  /** The gifts that were ordered are gone with it, and so is what the buyer wanted for himself. */
  protected async giveCart(): Promise<void> {
    const order = this.corporateOrder();
    // Rows without an id are not counted: at $21.00 each, two with an id and one without come to
    // $42.00.
    const people = order.recipients.filter(({ id }) => id).length;
    const [now, next] = [order.getPricePerRecipient(), this.goods.priceInCarts()].map((price) =>
      formatMoney(price * people),
    );
    // A popup that ends in a rejection counts as a no.
    const isMeant = await this.popups
      .openConfirmationPopup({
        title: 'Change the gifts?',
        body: `Everybody gets what is in your cart, which leaves it. The order then comes to ${next} in place of ${now}.`,
        confirmText: 'Change the gifts',
        declineText: 'Keep them',
      })
      .catch(() => false);
    if (isMeant) this.goods.save();
  }

  protected proceed(): void {
    // Continue is also the second try for a save that has failed.
    if (this.goods.hasFailed()) this.goods.save();
    this.isLeaving.set(true);
  }

  private leave(): void {
    // Taken back whatever follows, so a shopper who is held here has to press Continue again and
    // is not carried off by a later save.
    this.isLeaving.set(false);
    // The shopper has been told.
    if (this.goods.hasFailed()) return;
    // The price decides and not the number of items, so a sum of 0 keeps the shopper here with a
    // warning.
    if (this.corporateOrder().getPricePerRecipient() === 0) this.toasts.warning('Add items to continue');
    else this.onContinueClicked.emit();
  }
}
