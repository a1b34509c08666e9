import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { StatusTimelineComponent } from './status-timeline.component';
import type { StatusTimelineEntry } from './timeline-entry';

/** The history of an invoice, a payment or a balance. Without one there is nothing, not even the title. */
@Component({
  selector: 'qz-item-history',
  imports: [StatusTimelineComponent],
  template: `
    @if (items().length) {
      <h3>{{ title() }}</h3>
      <qz-status-timeline [statusActions]="items()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h3 {
      margin: 0 0 var(--qz-space-4);
      font-size: var(--qz-text-3);
      font-weight: var(--qz-weight-strong);
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ItemHistoryComponent {
  readonly items = input<readonly StatusTimelineEntry[]>([]);
  readonly title = input('');
}
