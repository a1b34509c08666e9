/*
 * Puts a summary heading above a purchase's price lines, which it passes unchanged to the price
 * descriptors component.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { PriceDescriptor } from '../../core/rest/answers';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';

/** What a purchase came to. */
@Component({
  selector: 'qz-confirmation-order',
  imports: [PriceDescriptorsComponent],
  template: `
    <h2>Summary</h2>
    <qz-price-descriptors [priceDescriptors]="priceDescriptors()" />
  `,
  styles: ':host { display: block; }',
  styleUrl: './confirmation-part.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationOrderComponent {
  /**
   * Empty for a parent that binds nothing; null is not accepted, so a record's priceDescriptors
   * may need a fallback first.
   */
  readonly priceDescriptors = input<readonly PriceDescriptor[]>([]);
}
