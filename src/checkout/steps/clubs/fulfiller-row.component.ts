/*
 * Shows a store's name above its full address. It holds no state and tolerates a missing store,
 * for which both elements stay empty.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ClubFulfiller } from '../../../core/rest/answers';

/** A store that hands out what a club sends to its members. */
@Component({
  selector: 'qz-fulfiller-row',
  template: `
    <b data-hook="fulfiller-name">{{ fulfiller()?.name }}</b>
    <span data-hook="fulfiller-address">{{ fulfiller()?.address?.full_address }}</span>
  `,
  styles: `
    :host {
      display: grid;
    }
    span {
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FulfillerRowComponent {
  /**
   * Undefined while nothing is chosen, as the folded list draws its current row even then.
   */
  readonly fulfiller = input<ClubFulfiller>();
}
