/*
 * Lists the tracking numbers of an order, separated by commas, each with a link to follow it where
 * there is a usable one. The template asks `linkOf` for every entry and draws the icon only when
 * it gives an address. The entries are shown as they come, in their order and with any duplicates.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { IconComponent } from '../../core/display/icon.component';
import { safeAddress } from '../../shared/leave-page';

export interface TrackingDetail {
  readonly tracking_number: string;
  readonly tracking_link?: string | null;
}

/** The carrier's numbers of a shipped order. */
@Component({
  selector: 'qz-tracking-details',
  imports: [IconComponent],
  template: `
    Tracking Number:
    @for (entry of tracking_details(); track $index) {
      <span
        ><b>{{ entry.tracking_number }}</b>
        @if (linkOf(entry); as link) {
          <a target="_blank" rel="noopener" [href]="link" [attr.aria-label]="'Track ' + entry.tracking_number"
            ><qz-icon [icon]="linkIcon"
          /></a>
        }
      </span>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    /* A number stays in one piece where there is room for it. */
    span {
      display: inline-block;
      margin-inline-end: var(--qz-space-1);
    }
    span:not(:last-child)::after {
      content: ',';
    }
    a {
      display: inline-block;
      padding: var(--qz-space-2);
      /* Large enough for a finger, and yet close to its number and the comma. */
      margin: calc(-1 * var(--qz-space-2)) calc(-1 * var(--qz-space-2)) calc(-1 * var(--qz-space-2)) 0;
      color: var(--qz-alt-words, var(--qz-main-alt));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TrackingDetailsComponent {
  readonly tracking_details = input<readonly TrackingDetail[]>([]);

  protected readonly linkIcon = faArrowUpRightFromSquare;

  /**
   * Gives the link unchanged when `safeAddress` accepts it, otherwise undefined. A missing, null
   * or refused link thus costs only the icon, and the number stays readable.
   */
  protected linkOf({ tracking_link: link }: TrackingDetail): string | undefined {
    return link && safeAddress(link) ? link : undefined;
  }
}
