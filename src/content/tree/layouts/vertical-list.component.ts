/*
 * Draws the header, then the container's nodes, then its child containers, so a node comes before
 * a child container whatever their order in the store's answer. It has no logic of its own and
 * passes its inputs down through the template. Besides the width reference, each child container
 * receives the product group from this container's params, not from the child's own record.
 */
import { ChangeDetectionStrategy, Component, forwardRef, input } from '@angular/core';
import type { ContainerRecord } from '../../../core/rest/answers';
import { ContainerHeaderComponent } from '../container-header.component';
import { ContainerComponent } from '../container.component';
import { NodeComponent } from '../node.component';
import type { ReferenceElement } from '../width-reference';

/** Nodes and containers one below the other. */
@Component({
  selector: 'qz-vertical-list',
  // Containers and their layouts need each other.
  imports: [ContainerHeaderComponent, NodeComponent, forwardRef(() => ContainerComponent)],
  template: `<qz-container-header [container]="container()" />
    <div class="qz-content-list">
      @for (node of container().nodes; track $index) {
        <qz-node [node]="node" [container]="container()" [nodeIndex]="$index" />
      }
      @for (child of container().containers; track $index) {
        <qz-container
          [container]="child"
          [customContainerElement]="containerElement()"
          [productGroup]="container().params?.product_group"
        />
      }
    </div>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VerticalListComponent {
  /**
   * Both loops track by index, so a changed record reuses the views at the same places and gives
   * them new inputs.
   */
  readonly container = input.required<ContainerRecord>();
  readonly containerElement = input<ReferenceElement>();
}
