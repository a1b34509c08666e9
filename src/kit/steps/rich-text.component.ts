/*
 * Draws the runs of a line in order, each as an image, a bold or a plain element, with
 * `white-space: pre-wrap` so that the spaces at the ends of runs still show.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Picture, RichText, TextRun } from './rich-text';

/** Shows a line that `richText` wrote. */
@Component({
  selector: 'qz-rich-text',
  template: `@for (run of asRuns(line()); track $index) {
    @if (run.picture) {
      <img [class]="run.className" [src]="run.picture" alt="" />
    } @else if (run.bold) {
      <b>{{ run.text }}</b>
    } @else {
      <span>{{ run.text }}</span>
    }
  }`,
  styles: `
    b,
    span {
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
    img {
      height: 1.25em;
      margin: 0 0.35em 0 0;
      vertical-align: text-bottom;
    }
    .flag {
      height: 0.9em;
      vertical-align: baseline;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RichTextComponent {
  readonly line = input<RichText>([]);

  /**
   * Only the type changes, not the value: with every field optional, the template can ask any run
   * for `picture` or `bold` without telling the two kinds apart first.
   */
  protected readonly asRuns = (line: RichText) => line as readonly Partial<TextRun & Picture>[];
}
