/*
 * Draws one plan as a description with its price beside it, wrapping when there is little room.
 * The price is computed from the plan and the billing cycle together, and follows either of them.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ClubAddon } from '../../../core/rest/answers';
import { addonPrice } from '../../../kit/sold/addon-price';

/** A plan of a club, with what it costs in each cycle on top. */
@Component({
  selector: 'qz-addon-row',
  template: `
    <b data-hook="addon-description">{{ addon().description }}</b>
    @if (price(); as text) {
      <span data-hook="addon-price">{{ text }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-1) var(--qz-space-3);
      justify-content: space-between;
    }
  `,
  host: { 'data-hook': 'addon-row-root-container' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddonRowComponent {
  readonly addon = input.required<ClubAddon>();
  readonly cycle = input<string | null>();

  /**
   * An empty or undefined text leaves out the whole price element, not just its content.
   */
  protected readonly price = computed(() => addonPrice(this.addon(), this.cycle()));
}
