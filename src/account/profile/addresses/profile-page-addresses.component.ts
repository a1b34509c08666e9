import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import type { Address } from '../../../core/models/address';
import type { CustomerModel } from '../../../core/models/customer';
import { ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { AddressFormComponent } from '../../../locations';
import { ProfilePageAddressRowComponent } from './profile-page-address-row.component';

/** The customer's address book. The latest address comes first, but for the one that his orders go to. */
@Component({
  selector: 'qz-profile-page-addresses',
  imports: [AddressFormComponent, ProfilePageAddressRowComponent],
  template: `
    @if (mode() === 'list') {
      <div class="rows" [class.waiting]="disabled()" [attr.aria-busy]="disabled()">
        @for (address of addresses(); track address.id) {
          <qz-profile-page-address-row
            [address]="address"
            [isWaiting]="disabled()"
            (onComplete)="returnFocus()"
            (editAddress)="edit($event)"
            (disable)="disabled.set(true)"
            (enable)="disabled.set(false)"
          />
        }
      </div>
      <button #addButton type="button" class="qz-button-solid" (click)="add()">Add New Address</button>
    } @else {
      <qz-address-form [address]="underEdit()" (onComplete)="mode.set('list')" />
    }
  `,
  styles: `
    :host,
    .rows {
      display: grid;
      gap: var(--qz-space-3);
    }
    .waiting {
      opacity: 0.5;
      pointer-events: none;
    }
    button {
      justify-self: start;
      margin: 0;
    }
    :host(.in-app) .rows {
      max-height: calc(100dvh - 200px);
      overflow: auto;
    }
    :host(.in-app) button {
      width: 100%;
    }
  `,
  host: { '[class.in-app]': 'appView()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageAddressesComponent {
  readonly customer = input.required<CustomerModel>();
  readonly appView = input(false, { transform: booleanAttribute });

  private readonly profile = inject(ProfilePageService);
  private readonly addButton = viewChild<ElementRef<HTMLElement>>('addButton');

  protected readonly mode = signal<'list' | 'new' | 'edit'>('list');
  protected readonly underEdit = signal<Address | undefined>(undefined);
  protected readonly disabled = signal(false);
  protected readonly addresses = computed(() =>
    [...this.customer().addresses].reverse().sort((one, other) => Number(other.default) - Number(one.default)),
  );

  constructor() {
    effect(() => this.profile.setItemsCount(this.addresses().length));
    let before = this.mode();
    afterDrawing(this.mode, (mode) => {
      if (mode === 'list' && before !== 'list') this.returnFocus();
      before = mode;
    });
  }

  protected add(): void {
    this.underEdit.set(undefined);
    this.mode.set('new');
  }

  protected edit(address: Address): void {
    this.underEdit.set(address);
    this.mode.set('edit');
  }

  /** The form or a deleted row has taken it along. */
  protected returnFocus(): void {
    setTimeout(() => {
      if (document.activeElement === document.body) this.addButton()?.nativeElement.focus();
    });
  }
}
