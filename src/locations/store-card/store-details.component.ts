/*
 * Shows a store's contact lines or its opening hours, whichever tab is chosen. The tab list drives
 * both the buttons and the type of the chosen key, and the choice is a model, so a click here and
 * a value set by the parent change the same state. Delivery hours appear under the store's own
 * only if the store delivers.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { faClock } from '@fortawesome/free-regular-svg-icons/faClock';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { IconComponent } from '../../core/display/icon.component';
import { StoreHoursComponent } from '../hours/store-hours.component';
import { type StoreInfoLine, StoreInfoLineComponent } from '../hours/store-info-line.component';
import type { StoreRecord } from '../store/store-record';

/**
 * `as const` keeps the keys as literals; without it the type below would widen to string.
 */
const TABS = [
  { key: 'info', label: 'Info', icon: faCircleInfo },
  { key: 'hours', label: 'Hours', icon: faClock },
] as const;

/**
 * Comes to 'info' | 'hours' and grows with the list above. The template treats whatever isn't
 * 'info' as hours, so another tab needs a branch of its own there.
 */
export type StoreInfoType = (typeof TABS)[number]['key'];

/** How to reach a store, and when. */
@Component({
  selector: 'qz-store-details',
  imports: [IconComponent, StoreHoursComponent, StoreInfoLineComponent],
  template: `
    <div class="qz-tabs">
      @for (tab of tabs; track tab.key) {
        <button
          type="button"
          [attr.aria-pressed]="selectedInfoType() === tab.key"
          (click)="selectedInfoType.set(tab.key)"
        >
          <qz-icon [icon]="tab.icon" /> {{ tab.label }}
        </button>
      }
    </div>
    @if (selectedInfoType() === 'info') {
      <h4>Contact us</h4>
      @for (line of lineConfigValues(); track line.ariaLabel) {
        <qz-store-info-line [config]="line" />
      }
    } @else {
      @let store = business();
      <qz-store-hours title="Store Hours" disregardMediaQuery [dataSource]="store.business_hours ?? {}" />
      @if (store.delivery) {
        <qz-store-hours
          title="Delivery Hours"
          linkElementId="delivery-info"
          disregardMediaQuery
          [dataSource]="store.delivery_hours ?? {}"
        />
      }
    }
  `,
  styles: `
    :host {
      display: block;
      padding-top: var(--qz-space-2);
    }
    .qz-tabs {
      display: flex;
      gap: var(--qz-space-2);
      margin-bottom: var(--qz-space-3);
      border-bottom: 1px solid var(--qz-line-color);
    }
    button {
      min-height: var(--qz-target);
      padding: 0 var(--qz-space-3);
      border: 0;
      background: none;
      color: var(--qz-ink-soft);
      font: inherit;
      cursor: pointer;
    }
    button[aria-pressed='true'] {
      box-shadow: inset 0 -2px var(--qz-alt-words, var(--qz-main-alt));
      color: var(--qz-alt-words, var(--qz-main-alt));
    }
    h4 {
      margin: 0;
      font-size: var(--qz-text-2);
    }
    qz-store-hours + qz-store-hours {
      margin-top: var(--qz-space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreDetailsComponent {
  readonly business = input.required<StoreRecord>();
  /**
   * Two-way: the parent can preset the tab, and a click on a tab sets it here and is emitted to
   * the parent. Left unbound, it starts with the contact lines.
   */
  readonly selectedInfoType = model<StoreInfoType>('info');

  protected readonly tabs = TABS;
  /**
   * Rebuilt when the store changes. The order here is the order on the screen.
   */
  protected readonly lineConfigValues = computed((): StoreInfoLine[] => {
    const { address, phone_number, email } = this.business();
    // The three lines are in the list even when a value is missing. The template tracks them by
    // `ariaLabel`, so each label has to stay unique.
    return [
      { value: address?.full_address, fsIconValue: 'faMapMarkerAlt', ariaLabel: 'Store Address: ' },
      { value: phone_number, fsIconValue: 'faPhoneAlt', ariaLabel: 'Store Phone Number: ' },
      { value: email, fsIconValue: 'faEnvelope', ariaLabel: 'Store Email Address: ' },
    ];
  });
}
