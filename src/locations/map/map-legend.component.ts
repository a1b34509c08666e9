/*
 * Draws one checkbox for each kind of business and emits the whole new selection when one is
 * changed. It keeps no selection itself: the host has to pass the emitted keys back through
 * `selectedKeys`, or the next change starts from the old ones.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { IconComponent } from '../../core/display/icon.component';
import { type BusinessKey, BusinessIconService } from './business-icon.service';

/** The kinds of business on a map, to be shown or left out. */
@Component({
  selector: 'qz-map-legend',
  imports: [IconComponent],
  template: `
    @for (type of types; track type.key) {
      <label>
        <input
          #box
          type="checkbox"
          [checked]="selectedKeys().includes(type.key)"
          (change)="set(type.key, box.checked)"
        />
        <qz-icon [class]="type.legendClass" [icon]="type.legendIcon" /> {{ type.label }}
      </label>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qz-space-4);
    }
    label {
      display: flex;
      gap: var(--qz-space-2);
      align-items: center;
      min-height: var(--qz-target);
      cursor: pointer;
    }
    input {
      width: 18px;
      height: 18px;
      margin: 0;
      accent-color: var(--qz-main-alt);
    }
    .qz-default-icon {
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MapLegendComponent {
  readonly selectedKeys = input<readonly BusinessKey[]>([]);
  readonly onSetSelected = output<readonly BusinessKey[]>();

  /**
   * Read once, in the order in which the service declares its kinds.
   */
  protected readonly types = Object.entries(inject(BusinessIconService).getBusinessTypes()).map(([key, type]) => ({
    key: key as BusinessKey,
    ...type,
  }));

  set(key: BusinessKey, isOn: boolean): void {
    const others = this.selectedKeys();
    // The host's list is never altered. With `localBar` selected, adding `localStore` emits both,
    // and removing `localBar` emits an empty list; the set keeps a key that is already there from
    // appearing twice.
    this.onSetSelected.emit([...new Set(isOn ? [...others, key] : others.filter((other) => other !== key))]);
  }
}
