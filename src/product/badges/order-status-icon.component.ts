/*
 * Turns a status word into an icon, a colour and an accessible name. The same word serves three
 * times: as the key into the icon map, as the CSS class that sets the colour, and as the end of
 * the aria-label. An empty or missing status draws nothing.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faBan } from '@fortawesome/free-solid-svg-icons/faBan';
import { faCheckDouble } from '@fortawesome/free-solid-svg-icons/faCheckDouble';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { faCirclePlus } from '@fortawesome/free-solid-svg-icons/faCirclePlus';
import { faClockRotateLeft } from '@fortawesome/free-solid-svg-icons/faClockRotateLeft';
import { faPen } from '@fortawesome/free-solid-svg-icons/faPen';
import { IconComponent } from '../../core/display/icon.component';

/**
 * Keys must match the class names in the styles below letter by letter; a new status needs an
 * entry in both places.
 */
const ICONS = new Map<string, IconDefinition>([
  ['confirmed', faCheckDouble],
  ['backorder', faClockRotateLeft],
  ['modified', faPen],
  ['rejected', faBan],
  ['added', faCirclePlus],
]);

/** Where an ordered quantity stands, as a coloured icon. */
@Component({
  selector: 'qz-order-status-icon',
  imports: [IconComponent],
  template: `@if (status(); as status) {
    <span role="img" [class]="status" [attr.aria-label]="'Order status ' + status"><qz-icon [icon]="icon()" /></span>
  }`,
  styles: `
    :host {
      display: inline-flex;
    }
    .confirmed {
      color: #00bc98;
    }
    .backorder {
      color: #f8962c;
    }
    .modified {
      color: #1637c6;
    }
    .rejected {
      color: #e40000;
    }
    .added {
      color: #007f99;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderStatusIconComponent {
  readonly status = input<string | null>();

  /**
   * A word outside the map, say "shipped", gets the info icon and the inherited colour, as no
   * class rule fits it.
   */
  protected readonly icon = computed(() => ICONS.get(this.status() ?? '') ?? faCircleInfo);
}
