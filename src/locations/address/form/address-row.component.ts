/*
 * Draws one saved address as a row: an icon for chosen or not, the title, the full line and, for a
 * record marked undeliverable, the reason. The row keeps no state and emits nothing, so the list
 * around it has to handle the choosing and pass the result back in.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { IconComponent } from '../../../core/display/icon.component';
import type { AddressRecord } from '../../../core/models/address';
import { wholeAddress } from '../address-text';

/** A saved address as one of several to choose from. */
@Component({
  selector: 'qz-address-row',
  imports: [IconComponent],
  template: `<qz-icon [icon]="isSelected() ? checked : empty" />
    <span>
      <b data-hook="address-title">{{ address().title }}</b>
      <span data-hook="address-full">{{ line() }}</span>
      @if (address().undeliverable) {
        <span class="qz-reason" data-hook="non-supported-address">Address outside delivery range</span>
      }
    </span>`,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-3);
      text-align: start;
      overflow-wrap: anywhere;
    }
    qz-icon {
      flex: none;
      margin-top: 0.25em;
    }
    b,
    span > span {
      display: block;
    }
    b {
      font-weight: var(--qz-weight-strong);
    }
    .qz-reason {
      color: var(--qz-bad);
      font-size: var(--qz-text-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressRowComponent {
  /**
   * The flag travels with the record and only adds the reason text; it does not stop the row from
   * being shown as selected.
   */
  readonly address = input.required<AddressRecord & { readonly undeliverable?: boolean }>();
  readonly isSelected = input(false);

  /**
   * Follows the input's reference: a record changed in place keeps its old line until a new object
   * is passed.
   */
  protected readonly line = computed(() => wholeAddress(this.address()));
  protected readonly checked = faCircleCheck;
  protected readonly empty = faCircle;
}
