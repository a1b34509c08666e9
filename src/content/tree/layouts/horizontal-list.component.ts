/*
 * Lays nodes and child containers out in one scrolling line and shows an arrow at an edge while
 * there is more beyond it. Scrolling and changes of size both lead to one measuring method, which
 * sets the two signals that the template reads. An arrow only scrolls the row; the scroll event
 * that follows brings the arrows up to date.
 */
import { ChangeDetectionStrategy, Component, ElementRef, forwardRef, input, signal, viewChild } from '@angular/core';
import type { ContainerRecord } from '../../../core/rest/answers';
import { windowWidth } from '../../../core/utilities/window-width';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { inPieces } from '../../../kit/state/in-pieces';
import { ContainerHeaderComponent } from '../container-header.component';
import { ContainerComponent } from '../container.component';
import { NodeComponent } from '../node.component';
import type { ReferenceElement } from '../width-reference';
import { ScrollButtonComponent } from './scroll-button.component';

/** Width of the strip at the edge that an arrow lies over. */
const ARROW_WIDTH = 64;
/** Few nodes are narrower, so that a row without the others looks the same. */
const NARROW_NODE = 140;

/** Nodes and containers in one line, which is moved where it is longer than its place. */
@Component({
  selector: 'qz-horizontal-list',
  // Containers and their layouts need each other.
  imports: [ContainerHeaderComponent, NodeComponent, ScrollButtonComponent, forwardRef(() => ContainerComponent)],
  template: `<qz-container-header [container]="container()" />
    <div class="qz-frame">
      @if (canGoBack()) {
        <qz-scroll-button isBack (buttonClicked)="move(-1)" />
      }
      <div #row class="qz-content-row" (scroll)="look()">
        @for (node of nodes(); track $index) {
          <qz-node [node]="node" [container]="container()" [nodeIndex]="$index" />
        }
        @for (child of container().containers; track $index) {
          <qz-container [container]="child" [customContainerElement]="containerElement()" />
        }
      </div>
      @if (canGoOn()) {
        <qz-scroll-button (buttonClicked)="move(1)" />
      }
    </div>`,
  styles: `
    .qz-frame {
      position: relative;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorizontalListComponent {
  readonly container = input.required<ContainerRecord>();
  /**
   * Passed on to the child containers as the element that their percentages refer to.
   */
  readonly containerElement = input<ReferenceElement>();

  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  /**
   * Both start as false, so no arrow shows before the row has been measured.
   */
  protected readonly canGoBack = signal(false);
  protected readonly canGoOn = signal(false);

  /**
   * A window of 1280 pixels gives ceil(9.14) + 1 = 11 nodes; at 140 pixels each they reach 1540,
   * past the edge of the window.
   */
  protected readonly nodes = inPieces(
    () => this.container().nodes ?? [],
    () => Math.ceil(windowWidth() / NARROW_NODE) + 1,
  );

  constructor() {
    afterDrawing(this.nodes, () => {
      const row = this.row().nativeElement;
      const observer = new ResizeObserver(() => this.look());
      // The children are observed too, since a picture that grows makes the content longer while
      // the row keeps its own size. Observing also reports once at the start, which gives the
      // first measurement without any scrolling.
      for (const part of [row, ...row.children]) observer.observe(part);
      return () => observer.disconnect();
    });
  }

  /** A pixel of difference comes from rounding. */
  protected look(): void {
    const { scrollLeft, clientWidth, scrollWidth } = this.row().nativeElement;
    this.canGoBack.set(scrollLeft > 1);
    // With 1600 pixels of content in a row of 1000, the arrow shows at 0 and is gone at 599.5,
    // where 1599.5 is no longer below 1599.
    this.canGoOn.set(scrollLeft + clientWidth < scrollWidth - 1);
  }

  protected move(direction: 1 | -1): void {
    const row = this.row().nativeElement;
    // Moves by less than a full view, so what lay under the arrow comes into the clear: a row 1000
    // wide moves 936. The browser stops at either end by itself.
    row.scrollBy({ left: direction * (row.clientWidth - ARROW_WIDTH) });
  }
}
