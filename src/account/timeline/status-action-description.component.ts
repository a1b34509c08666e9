/*
 * Shows an entry's additional information as text and cuts it while it is long. `description`
 * turns the data into text, the template compares its length with `limit`, and the button flips
 * `isWhole` between the cut and the full text.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { jsonText } from '../../shared/plain-data';
import type { StatusTimelineEntry } from './timeline-entry';

/**
 * Counted on the finished text, quotes included: 372 characters are shown whole, 373 are cut to
 * the first 372 and get the button.
 */
const SHORT = 372;

/** What else is known of an entry. A long text opens on request. */
@Component({
  selector: 'qz-status-action-description',
  template: `
    @if (description(); as text) {
      <p>
        {{ isWhole() ? text : text.slice(0, limit) }}
        @if (text.length > limit) {
          <button type="button" [attr.aria-expanded]="isWhole()" (click)="isWhole.set(!isWhole())">
            {{ isWhole() ? 'Show less' : '... Show more' }}
          </button>
        }
      </p>
    }
  `,
  styles: `
    p {
      margin: 0;
      color: var(--qz-ink-soft);
      overflow-wrap: anywhere;
    }
    button {
      min-height: var(--qz-target);
      margin: 0;
      padding: 0;
      border: 0;
      background: none;
      color: var(--qz-ink);
      font: inherit;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusActionDescriptionComponent {
  readonly action = input.required<StatusTimelineEntry>();

  protected readonly limit = SHORT;
  protected readonly isWhole = signal(false);
  /**
   * Anything falsy, such as null, becomes an empty text, for which the template leaves out the
   * paragraph.
   */
  protected readonly description = computed(() => {
    const info = this.action().additional_info;
    return info ? jsonText(info) : '';
  });
}
