import { ChangeDetectionStrategy, Component, effect, inject, input, output, signal, untracked } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { ContainerRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { MoneyPipe } from '../../../kit/display/money.pipe';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { ContainerComponent } from '../../tree/container.component';
import type { CorporateOrder } from '../order/corporate-order';
import { OrderGoods } from '../order/order-goods';
import { NavigationButtonsComponent } from '../wizard/navigation-buttons.component';

/** The first step: what everybody gets. It is chosen into the ordinary cart, and the order follows that. */
@Component({
  selector: 'qz-corporate-order-items',
  imports: [ContainerComponent, LoadFailureComponent, MoneyPipe, NavigationButtonsComponent, SpinnerComponent],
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

  private readonly toasts = inject(ToastService);
  private readonly vornNet = inject(VornNetService);
  protected readonly goods = inject(OrderGoods);
  protected readonly content = latestLoad<ContainerRecord>();
  /** The shopper wants to go on, as soon as the server has what he has chosen. */
  private readonly isLeaving = signal(false);

  constructor() {
    effect(() => {
      const [merchantId, containerId] = [this.merchantId(), this.containerId()];
      untracked(() => void this.content.run(() => this.vornNet.getWebContainer(merchantId, containerId)));
    });
    effect(() => {
      if (this.isLeaving() && !this.goods.isWaiting()) untracked(() => this.leave());
    });
  }

  protected proceed(): void {
    if (this.goods.hasFailed()) this.goods.save();
    this.isLeaving.set(true);
  }

  private leave(): void {
    this.isLeaving.set(false);
    // The shopper has been told.
    if (this.goods.hasFailed()) return;
    if (this.corporateOrder().getPricePerRecipient() === 0) this.toasts.warning('Add items to continue');
    else this.onContinueClicked.emit();
  }
}
