/*
 * Loads one suggestion for the current merchant, event and kind of offer, and draws it as a card
 * with a button when it carries an action that can be done. An effect reads the three inputs and
 * starts a load whenever one of them changes, as long as there is a merchant id. The answer lands
 * in the shared load state, from which the template takes both the placeholder and the card. An
 * empty answer or a failure yields the value already held, so a card once shown does not vanish
 * for lack of a successor.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { Identifier } from '../../core/models/product';
import type { UpsellSuggestions } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { StringUtil } from '../../kit/utilities/string-util';
import { assetAddress } from '../../shared/assets';
import { Logger } from '../../shared/logger';

/**
 * The element type is taken from the answer's own list, so it follows when the model of the answer
 * changes.
 */
type Suggestion = UpsellSuggestions['upsell_items'][number];

/** One thing more that the store suggests with this order. */
@Component({
  selector: 'qz-upsell-item',
  imports: [ContentLoadingPlaceholderComponent, SafeHtmlDirective],
  template: `
    @if (load.state() === 'loading') {
      <qz-content-loading-placeholder data-hook="upsell-item-loading-animation" [amountOfNodesToRender]="4" />
    } @else if (load.value(); as item) {
      <div class="qz-card" data-hook="upsell-item-wrap">
        <img data-hook="upsell-item-image_url" [src]="item.image_url || placeholder" [alt]="item.title + ' image'" />
        <div>
          <b data-hook="upsell-item-title">{{ item.title }}</b>
          <div data-hook="upsell-item-description" [safeHtml]="item.description"></div>
          @if (item.disclaimer) {
            <small data-hook="upsell-item-disclaimer">*{{ item.disclaimer }}</small>
          }
          @if (action(); as action) {
            <button
              type="button"
              class="qz-button-outline"
              data-hook="upsell-item-action-button"
              (click)="actions.performStandAloneAction(action.type, action.params)"
            >
              + {{ titleOf(action.type) }}
            </button>
          }
        </div>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      font: var(--qz-weight) var(--qz-text-1) / var(--qz-line) var(--qz-font);
    }
    .qz-card {
      display: flex;
      gap: var(--qz-space-4);
      padding: var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
    }
    img {
      flex: none;
      width: 72px;
      height: 96px;
      object-fit: contain;
    }
    .qz-card > div {
      min-width: 0;
    }
    b {
      font-size: var(--qz-text-2);
      font-weight: var(--qz-weight-strong);
    }
    small {
      display: block;
      color: var(--qz-ink-soft);
    }
    button {
      margin: var(--qz-space-3) 0 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UpsellItemComponent {
  /** What the shopper is doing, in the server's word. */
  readonly triggeringEvent = input<string>();
  readonly offerType = input<string>();
  readonly merchantId = input<Identifier>();

  private readonly config = inject(SellerConfig);
  private readonly network = inject(VornNetService);
  protected readonly actions = inject(ElementActionsService);

  /**
   * Stands in when the item's image address is missing or empty, since the template falls back
   * with ||.
   */
  protected readonly placeholder = assetAddress('images/general_placeholder.jpeg');
  /**
   * Passed on without its class, so it runs without StringUtil as its this. It turns 'addToCart'
   * into 'Add To Cart' on the button.
   */
  protected readonly titleOf = StringUtil.camelToTitle;
  protected readonly load = latestLoad<Suggestion | undefined>();
  /**
   * Undefined hides the button: that happens with no item, with an action lacking a type, and with
   * the type 'noAction'.
   */
  protected readonly action = computed(() => {
    const action = this.load.value()?.app_action;
    return action?.type && action.type !== 'noAction' ? action : undefined;
  });

  constructor() {
    effect(() => {
      // Both are read here, outside untracked, so that a change of either one asks again.
      const question = { triggeringEvent: this.triggeringEvent(), offerType: this.offerType() };
      const id = this.merchantId();
      // Only null and undefined hold the load back. Without untracked, signals that the load reads
      // before its first await, or that run itself reads, would become dependencies and could
      // start the effect over by its own result.
      if (id != null) untracked(() => void this.load.run(() => this.fetchSuggestion(id, question)));
    });
  }

  /** Where the store has nothing more to suggest, what it has suggested before stays. */
  private async fetchSuggestion(id: Identifier, question: object): Promise<Suggestion | undefined> {
    try {
      // The id comes from the input, only the type from the configuration; 'merchant' is used
      // where none is configured.
      const entity = { type: this.config.actualEntity?.type ?? 'merchant', id };
      const { upsell_items } = await this.network.getUpsellSuggestions({ entity, ...question });
      // Only the first item counts. With an empty or absent list the previous value is returned,
      // which is undefined on a first load and then draws nothing.
      return upsell_items?.[0] ?? this.load.value();
    } catch (failure) {
      Logger.error('Error getting upsell suggestions', failure);
      return this.load.value();
    }
  }
}
