import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { faAngleDown } from '@fortawesome/free-solid-svg-icons/faAngleDown';
import { faAngleUp } from '@fortawesome/free-solid-svg-icons/faAngleUp';
import { IconComponent } from '../../core/display/icon.component';
import { type PriceLine, isDiscountGroup } from './price-lines';

/** What a purchase costs, line by line; the last line is what is paid. */
@Component({
  selector: 'qz-price-descriptors',
  imports: [IconComponent],
  templateUrl: './price-descriptors.component.html',
  styleUrl: './price-descriptors.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceDescriptorsComponent {
  readonly priceDescriptors = input<readonly PriceLine[]>([]);

  protected readonly areDiscountsShown = signal(true);
  protected readonly hideIcon = faAngleUp;
  protected readonly showIcon = faAngleDown;

  /** The group has no value of its own, and a template can't tell the two kinds apart by a function. */
  protected readonly groupOf = (line: PriceLine) => (isDiscountGroup(line) ? line : undefined);
  protected readonly valueOf = (line: PriceLine) => (isDiscountGroup(line) ? { key: '', value: '' } : line);

  protected discountLabel(title: string): string {
    return title.toLowerCase().includes('discount') ? title : `${title} discount`;
  }
}
