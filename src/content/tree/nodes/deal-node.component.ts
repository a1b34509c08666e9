import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import type { DealRecord, NodeRecord } from '../../../core/rest/answers';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { recordFrom } from '../../../kit/state/record-input';
import type { Styles } from '../node-style';

/** An offer of the store, with the button that takes it up. */
@Component({
  selector: 'qz-deal-node',
  template: `@if (deal(); as deal) {
    <div class="qz-card">
      <div class="qz-head">
        <span class="qz-sign" aria-hidden="true">{{ deal.percentage ? '%' : '$' }}</span>
        @if (deal.theme_params?.badge; as badge) {
          <span class="qz-badge">{{ badge }}</span>
        }
      </div>
      <h3>{{ deal.title }}</h3>
      <p>{{ deal.subtitle }}</p>
      <button type="button" [attr.aria-description]="deal.title" (click)="take(deal)">
        @if (icon(); as address) {
          <img alt="" width="14" height="14" [src]="address" (error)="icon.set(undefined)" />
        }
        {{ deal.theme_params?.button_label || 'Get This Deal' }}
      </button>
    </div>
  }`,
  styleUrl: './deal-node.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DealNodeComponent {
  static readonly needs = ['node'] as const;

  /** The deal, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Has no effect: the card has a look of its own. */
  readonly nodeInnerStyle = input<Styles>();

  private readonly actions = inject(ElementActionsService);
  private readonly record = recordFrom(this.node);
  protected readonly deal = computed(() => this.record()?.params.promotion);
  /** Drawn as a picture, in which nothing can run. */
  protected readonly icon = linkedSignal(() => this.deal()?.theme_params?.icon || undefined);

  protected take({ action }: DealRecord): void {
    if (action) void this.actions.performAction(action.type, action.params);
  }
}
