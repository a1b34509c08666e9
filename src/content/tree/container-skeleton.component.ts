/*
 * Draws placeholder bars whose number and width follow the layout named in the input. The name is
 * looked up in a fixed table, and the template draws one bar for each width in the computed list.
 * A name that the table lacks gives no bars, only the empty box with its minimum height.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

interface Shapes {
  readonly count: number;
  /** Share of the line that one takes. */
  readonly width: string;
}

/**
 * Four tiles and the three gaps of 8 pixels between them come to 100% - 8px, so the eight tiles
 * fill two lines.
 */
const SHAPES: Readonly<Record<string, Shapes>> = {
  horizontal_list: { count: 5, width: '200px' },
  vertical_list: { count: 3, width: '100%' },
  tiles: { count: 8, width: 'calc(25% - 8px)' },
  slider: { count: 3, width: '400px' },
};

/** Keeps the place of a container that is on its way. */
@Component({
  selector: 'qz-container-skeleton',
  template: `@for (shape of shapes(); track $index) {
    <div class="qz-loading-bar" [style.width]="shape"></div>
  }`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 20px 8px;
      min-height: 160px;
      margin-bottom: 10px;
      overflow: hidden;
    }
    :host(.qz-line) {
      flex-wrap: nowrap;
    }
    div {
      flex: none;
      height: 230px;
      border-radius: 8px;
    }
  `,
  host: {
    role: 'status',
    'aria-label': 'Loading',
    '[class.qz-line]': 'type() === "horizontal_list" || type() === "slider"',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerSkeletonComponent {
  /** The layout that will take its place. */
  readonly type = input<unknown>();

  /**
   * The own-property check keeps a name such as "constructor" from finding something inherited.
   * For "slider" the result is three times "400px"; for an unknown name the length is 0, so the
   * callback with its non-null assertion never runs.
   */
  protected readonly shapes = computed(() => {
    const type = String(this.type());
    const shapes = Object.hasOwn(SHAPES, type) ? SHAPES[type] : undefined;
    return Array.from({ length: shapes?.count ?? 0 }, () => shapes!.width);
  });
}
