/*
 * Prepares one delivery for a panel that can be folded. The items and the parts of the address are
 * derived from `delivery`, so they follow each new answer the parent hands in, while `collapsed`
 * is the panel's own state and starts unfolded.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { IconComponent } from '../../core/display/icon.component';
import type { DeliveryStatus } from '../../core/rest/answers';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { wholeAddress } from '../../locations';
import { ProductImageComponent } from '../../product';

/** What is delivered from where to where. It can be folded, since it may lie over the map. */
@Component({
  selector: 'qz-delivery-info',
  imports: [CountItemsPipe, IconComponent, ProductImageComponent],
  templateUrl: './delivery-info.component.html',
  styleUrl: './delivery-info.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryInfoComponent {
  readonly delivery = input.required<DeliveryStatus>();
  readonly deliveryId = input.required<string>();
  readonly storeName = input<string>();

  protected readonly collapsed = signal(false);
  protected readonly foldIcon = faChevronDown;
  protected readonly items = computed(() => this.delivery().delivered_items ?? []);
  /**
   * Cut at each comma followed by a blank: "1 Main St, Springfield" gives two parts. An empty
   * address gives one empty part, not an empty list.
   */
  protected readonly addressArr = computed(() => wholeAddress(this.delivery().delivery_address).split(', '));
}
