/*
 * Shows a brand as one large button and reports when it is seen or clicked. The node input, record
 * or JSON text, is read through recordFrom, and without a record nothing is drawn. The visibility
 * directive leads to viewed, which passes each brand id on once per card; track_views switches
 * that observation off when it is not set. A click goes to clicked, which reports first and then
 * performs the node's actions.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { Identifier, NodeRecord } from '../../../core/rest/answers';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { recordFrom } from '../../../kit/state/record-input';
import { ObserveVisibilityDirective } from '../../../product/index';
import { NodeReports } from '../node-reports';
import type { Styles } from '../node-style';
import { FadeInDirective } from './fade-in.directive';

/** A maker with its logo and the number of its products. */
@Component({
  selector: 'qz-brand-card-node',
  imports: [FadeInDirective, NamedByDirective, ObserveVisibilityDirective],
  template: `@if (record(); as node) {
    @let brand = node.params;
    <button
      #card
      type="button"
      observeVisibility
      [attr.aria-label]="brand.title"
      [qzNamedBy]="[card, count]"
      [persistObservation]="true"
      [debounceTime]="1000"
      [preventObservation]="!brand.track_views"
      (visible)="viewed(node)"
      (click)="clicked(node)"
    >
      <span class="qz-logo">
        @if (brand.logo_url; as logo) {
          <img [style]="nodeInnerStyle()" [alt]="brand.title || 'Brand Card'" [qzFadeIn]="logo" />
        } @else {
          <b>{{ brand.title }}</b>
        }
      </span>
      <span #count class="qz-count"
        >{{ brand.product_count }} Product{{ (brand.product_count ?? 0) > 1 ? 's' : '' }}</span
      >
    </button>
  }`,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    button {
      display: flex;
      flex-direction: column;
      gap: var(--qz-space-2);
      width: 100%;
      height: 100%;
      min-height: calc(8.5 * var(--qz-rem));
      padding: var(--qz-space-3);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line-tight) var(--qz-font);
      cursor: pointer;
      transition: box-shadow var(--qz-quick);
    }
    button:hover {
      box-shadow: var(--qz-shadow-2);
    }
    .qz-logo {
      display: grid;
      flex: 1;
      place-items: center;
      min-height: 0;
    }
    img {
      width: 100%;
      height: 100%;
      max-height: calc(4.5 * var(--qz-rem));
      object-fit: contain;
    }
    .qz-count {
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BrandCardNodeComponent {
  static readonly needs = ['node'] as const;

  /** The brand, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Shadow and corners of the logo. */
  readonly nodeInnerStyle = input<Styles>();

  private readonly actions = inject(ElementActionsService);
  /**
   * One instance serves the whole application and keeps no memory of what it sent, so repeats have
   * to be held back here.
   */
  private readonly reports = inject(NodeReports);
  /**
   * Ids already reported as seen by this card. The set lives as long as the component: a card that
   * is built anew reports again, while one that is given another brand reports the new id. Brands
   * without an id share the entry undefined.
   */
  private readonly reported = new Set<Identifier | undefined>();

  protected readonly record = recordFrom(this.node);

  protected clicked(node: NodeRecord): void {
    // The report goes out before the actions, since these may lead away from the page. NodeReports
    // catches what sending throws, so the next line is still reached. Clicks are not deduplicated,
    // unlike views.
    this.reports.clicked(node);
    void this.actions.performActions(node.actions);
  }

  protected viewed(node: NodeRecord): void {
    if (this.reported.has(node.params.id)) return;
    // Noted before sending, so a report that fails is not repeated by this card.
    this.reported.add(node.params.id);
    this.reports.viewed(node);
  }
}
