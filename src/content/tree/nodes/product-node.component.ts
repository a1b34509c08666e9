/*
 * Draws one product within the store's content with one of two cards, chosen by a flag of the
 * configuration. The node input becomes a record signal, and the template draws nothing while that
 * holds no record. The plain card's view and click outputs go to the node reports together with
 * the product's id, while the connected card is handed the product alone and has no reports wired
 * to it here.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { NodeRecord } from '../../../core/rest/answers';
import { recordFrom } from '../../../kit/state/record-input';
import { ObserveVisibilityDirective, ProductItemComponent } from '../../../product/index';
import { ConnectedProductCardComponent } from '../../connected/connected-product-card.component';
import { NodeReports } from '../node-reports';
import type { Styles } from '../node-style';

/** The card of a product within the store's content. */
@Component({
  selector: 'qz-product-node',
  imports: [ConnectedProductCardComponent, ObserveVisibilityDirective, ProductItemComponent],
  template: `@if (record(); as node) {
    @if (isConnected) {
      <qz-connected-product-card [product]="node.params.product" />
    } @else {
      <qz-product-item
        observeVisibility
        [persistObservation]="true"
        [debounceTime]="1000"
        [preventObservation]="!node.params.track_views"
        [product]="node.params.product"
        [nodeIndex]="nodeIndex()"
        (visible)="reports.viewed(node, named(node))"
        (productClickEmitter)="reports.clicked(node, named(node))"
      />
    }
  }`,
  styles: `
    :host {
      display: block;
    }
    qz-product-item {
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductNodeComponent {
  static readonly needs = ['node'] as const;

  /** The item with its product, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Has no effect: the card has a look of its own. */
  readonly nodeInnerStyle = input<Styles>();

  protected readonly reports = inject(NodeReports);
  /**
   * Read once at construction, so a later change of the flag doesn't swap a card that is already
   * drawn.
   */
  protected readonly isConnected = inject(ConfigManagerService).isConnected;

  protected readonly record = recordFrom(this.node);
  /**
   * A node without a product gives an id of undefined here instead of throwing in the middle of a
   * report.
   */
  protected readonly named = ({ params }: NodeRecord) => ({ id: params.product?.id });
}
