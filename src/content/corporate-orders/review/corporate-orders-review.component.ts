import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { CorporateOrder, CorporateOrderRecipient } from '../order/corporate-order';
import { NavigationButtonsComponent } from '../wizard/navigation-buttons.component';

/** The last step: what the server has of the order, and the button that places it. */
@Component({
  selector: 'qz-corporate-orders-review',
  imports: [NavigationButtonsComponent],
  template: `
    <div class="title">
      <h2 tabindex="-1">Summary</h2>
      <qz-navigation-buttons showBack (onBackClicked)="onBackClicked.emit()" />
    </div>
  `,
  styleUrl: '../wizard/step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrdersReviewComponent {
  readonly corporateOrder = input.required<CorporateOrder>();
  readonly merchantId = input.required<Identifier>();
  /** As they stand in the forms, stored or not. */
  readonly recipients = input.required<readonly CorporateOrderRecipient[]>();
  /** The place of a recipient whose form is to be opened. */
  readonly onRecipientChosen = output<number>();
  readonly onBackClicked = output();
}
