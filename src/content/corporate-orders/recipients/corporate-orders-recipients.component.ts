import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { CorporateRecipient } from '../../../core/rest/answers';
import type { CorporateOrder, CorporateOrderRecipient } from '../order/corporate-order';
import { NavigationButtonsComponent } from '../wizard/navigation-buttons.component';

/**
 * The second step: who gets the gift.
 *
 * What is typed belongs into the order's list, stored or not: the review compares that list with what the server keeps,
 * and names whoever is not stored. Requests go to `SavesUnderWay`, which the review waits for.
 */
@Component({
  selector: 'qz-corporate-orders-recipients',
  imports: [NavigationButtonsComponent],
  template: `
    <div class="title">
      <h2 tabindex="-1">Edit recipients</h2>
      <qz-navigation-buttons
        showBack
        showContinue
        (onBackClicked)="onBackClicked.emit()"
        (onContinueClicked)="onContinueClicked.emit()"
      />
    </div>
    <div>{{ recipients().length }} Recipient{{ recipients().length === 1 ? '' : 's' }}</div>
    <ul>
      @for (recipient of recipients(); track $index) {
        <li>{{ recipient.name }}</li>
      }
    </ul>
    <p>Recipients can’t be entered here yet.</p>
  `,
  styleUrl: '../wizard/step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrdersRecipientsComponent {
  readonly corporateOrder = input.required<CorporateOrder>();
  readonly merchantId = input.required<Identifier>();
  /** Stored or still being entered. */
  readonly recipients = input.required<readonly CorporateOrderRecipient[]>();
  /** The place of the one whose form gets the focus, since something is missing there. */
  readonly focusedRecipient = input<number>();
  readonly onUpdateRecipients = output<readonly CorporateRecipient[]>();
  readonly onContinueClicked = output();
  readonly onBackClicked = output();
}
