/*
 * Renders a list of entries as a scrolling timeline, each with a time, a person, a state and
 * further details. `entries` derives the texts from `statusActions` whenever that input changes,
 * and the template reads only the derived list. An entry without a user is put down to "System",
 * and one without an icon gets no mark. The details are left to
 * `StatusActionDescriptionComponent`, which receives the untouched entry.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IconComponent } from '../../core/display/icon.component';
import { StringUtil } from '../../kit/utilities/string-util';
import { StatusActionDescriptionComponent } from './status-action-description.component';
import type { StatusTimelineEntry } from './timeline-entry';

/**
 * Without a `timeZone` both formatters use that of the browser, so the same moment reads
 * differently in New York and in Berlin. They are made once for all entries, as making one costs
 * far more than using it.
 */
const DAY = new Intl.DateTimeFormat('en-US', { weekday: 'long', month: 'short', day: 'numeric', year: 'numeric' });
const TIME = new Intl.DateTimeFormat('en-US', { hour: 'numeric', minute: '2-digit' });

/** "Thursday, Mar 5, 2026 3:07 PM" */
function momentText(text = ''): string {
  // A missing text becomes an invalid date here. That has to be caught before formatting, since
  // `format` throws a RangeError for such a date; the entry then has an empty time and keeps its
  // other parts.
  const date = new Date(text);
  // Newer browsers part hours and PM by a narrow blank of their own.
  return isNaN(date.getTime()) ? '' : `${DAY.format(date)} ${TIME.format(date)}`.replace(/\s/g, ' ');
}

/** What happened, one entry under the other in the given order. */
@Component({
  selector: 'qz-status-timeline',
  imports: [IconComponent, StatusActionDescriptionComponent],
  template: `
    <ol tabindex="0" aria-label="History">
      @for (entry of entries(); track $index) {
        <li>
          @if (entry.action.icon; as icon) {
            <span class="qz-mark"><qz-icon [icon]="icon" /></span>
          }
          <div class="qz-head">
            <b>{{ entry.date }}</b>
            <span>{{ entry.action.user || 'System' }}</span>
          </div>
          <div class="qz-what">{{ entry.text }}</div>
          <qz-status-action-description [action]="entry.action" />
        </li>
      }
    </ol>
  `,
  styles: `
    ol {
      max-height: 400px;
      margin: 0;
      padding: var(--qz-space-1);
      overflow-y: auto;
      list-style: none;
    }
    li {
      position: relative;
      margin-inline-start: 14px;
      padding: 0 var(--qz-space-2) var(--qz-space-5) var(--qz-space-5);
      border-inline-start: 2px solid var(--qz-line-color);
    }
    li:last-child {
      padding-bottom: 0;
      border-color: transparent;
    }
    .qz-mark {
      display: grid;
      position: absolute;
      top: -3px;
      inset-inline-start: -16px;
      place-items: center;
      width: 30px;
      height: 30px;
      border: 1px solid var(--qz-line-color);
      border-radius: 50%;
      background: var(--qz-surface);
      font-size: var(--qz-text-0);
    }
    .qz-head {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qz-space-4);
      justify-content: space-between;
    }
    b {
      font-weight: var(--qz-weight-strong);
    }
    .qz-head span {
      color: var(--qz-ink-soft);
    }
    .qz-what {
      overflow-wrap: anywhere;
    }
    @media print {
      ol {
        max-height: none;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusTimelineComponent {
  readonly statusActions = input<readonly StatusTimelineEntry[]>([]);

  /**
   * Keeps the action beside its texts, because the template still takes the icon, the user and the
   * details from it.
   */
  protected readonly entries = computed(() =>
    this.statusActions().map((action) => ({
      action,
      date: momentText(action.date),
      text: StringUtil.toTitleCase(action.msg),
    })),
  );
}
