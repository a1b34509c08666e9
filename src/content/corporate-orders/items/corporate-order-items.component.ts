import { ChangeDetectionStrategy, Component, effect, inject, input, output, untracked } from '@angular/core';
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
  protected readonly content = latestLoad<ContainerRecord>();

  constructor() {
    effect(() => {
      const [merchantId, containerId] = [this.merchantId(), this.containerId()];
      untracked(() => void this.content.run(() => this.vornNet.getWebContainer(merchantId, containerId)));
    });
  }

  protected proceed(): void {
    if (this.corporateOrder().getPricePerRecipient() === 0) this.toasts.warning('Add items to continue');
    else this.onContinueClicked.emit();
  }
}
