/*
 * Draws a container as its header, then its nodes, then its child containers. Each node is handed
 * the container, whose type decides how its size is read, while the element that serves as width
 * reference goes on to the child containers. A button follows for a product list that shows no
 * title of its own and has actions in its params. Those actions decide whether the button appears,
 * but a click does not run them: showAll builds its own action from the product group.
 */
import { ChangeDetectionStrategy, Component, computed, forwardRef, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { ContainerRecord, ProductGroup } from '../../../core/rest/answers';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { productGroupPage } from '../../../shared/store-pages';
import { ContainerHeaderComponent } from '../container-header.component';
import { isTitleShown } from '../container-title';
import { ContainerComponent } from '../container.component';
import { NodeComponent } from '../node.component';
import type { ReferenceElement } from '../width-reference';

/** The name of a group without its markup, in words that an address can carry. */
const plainName = (name: string | null | undefined): string =>
  (name ?? '').replace(/<\/?[a-z]+\d?>/g, '').replace('%', ' percent');

/** Nodes and containers side by side, in as many lines as they need. */
@Component({
  selector: 'qz-tiles',
  // Containers and their layouts need each other.
  imports: [ContainerHeaderComponent, NodeComponent, forwardRef(() => ContainerComponent)],
  template: `<qz-container-header [container]="container()" />
    <div class="qz-content-tiles">
      @for (node of container().nodes; track $index) {
        <qz-node [node]="node" [container]="container()" [nodeIndex]="$index" />
      }
      @for (child of container().containers; track $index) {
        <qz-container [container]="child" [customContainerElement]="containerElement()" />
      }
    </div>
    @if (isProductList() && container().params?.actions?.length) {
      <button type="button" class="qz-button-solid" data-hook="tiles-show-all-action" (click)="showAll()">
        Show All
      </button>
    }`,
  styles: `
    [data-hook='tiles-show-all-action'] {
      display: block;
      margin: var(--qz-space-4) auto 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TilesComponent {
  readonly container = input.required<ContainerRecord>();
  readonly containerElement = input<ReferenceElement>();
  readonly productGroup = input<ProductGroup | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly actions = inject(ElementActionsService);

  /** Below a title of its own the button would stand there. */
  protected readonly isProductList = computed(
    () => this.container().params?.container_role === 'product_list' && !isTitleShown(this.container()),
  );

  /**
   * Performs a single action: openProducts with a filter on the group's id in the mobile app,
   * otherwise openURL with the page made from the group's slug.
   */
  protected showAll(): void {
    // Without a group the empty object makes all three names undefined instead of throwing, and
    // the title below becomes an empty string.
    const { id, group_name, group_name_slug } = this.productGroup() ?? {};
    // A group called "20% Off" inside h2 tags gets the title "20 percent Off": the tags go first,
    // then the sign is spelled out. The openURL branch does not use this query.
    const query = { query_params: { filtered_group_id: id }, title: plainName(group_name) };
    void this.actions.performActions([
      this.config.isMobileApp
        ? { type: 'openProducts', params: query }
        : { type: 'openURL', params: { url: productGroupPage(group_name_slug) } },
    ]);
  }
}
