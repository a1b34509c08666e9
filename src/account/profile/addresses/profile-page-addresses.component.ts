import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import type { Address, AddressRecord } from '../../../core/models/address';
import { sameId } from '../../../core/models/same-id';
import type { CustomerModel } from '../../../core/models/customer';
import { ProfilePageService } from '../../../kit/navigation/profile-page.service';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { type AddressEntry, AddressFormComponent } from '../../../locations';
import { isFocusFree } from '../../../shared/focus-place';
import { AddressChoiceComponent } from './address-choice.component';
import { ProfilePageAddressRowComponent } from './profile-page-address-row.component';

/** A screen that shows the book for a purpose of its own. It says which addresses there are, and keeps what changes. */
export interface AddressBookScreen {
  /** Whether one of them is to be chosen, in place of managing them all. */
  readonly shouldShowSelect: () => boolean;
  /** The current one comes first. */
  getAddresses(): readonly Address[];
  isCurrentAddress(address: Address): boolean;
  useAddress(address: Address): unknown;
  /** How the given address, or a new one, may be entered. */
  entryOf(address: Address | undefined): AddressEntry;
  readonly saveAddress: (address: AddressRecord) => Promise<boolean>;
  /** A new address is there, which was to be chosen. */
  hideAddress(): void;
}

/** The customer's address book. The latest address comes first, but for the one that his orders go to. */
@Component({
  selector: 'qz-profile-page-addresses',
  imports: [AddressChoiceComponent, AddressFormComponent, ProfilePageAddressRowComponent],
  template: `
    @if (mode() === 'list') {
      <div class="qz-rows" [class.qz-waiting]="disabled()" [attr.aria-busy]="disabled()">
        @for (address of addresses(); track address.id) {
          @if (choice(); as screen) {
            <qz-address-choice
              [address]="address"
              [isSelected]="screen.isCurrentAddress(address)"
              (chosen)="screen.useAddress(address)"
              (edited)="edit(address)"
            />
          } @else {
            <qz-profile-page-address-row
              [address]="address"
              [isWaiting]="disabled()"
              [asksFirst]="screen() !== undefined"
              (onComplete)="underEdit.set(address); returnFocus()"
              (editAddress)="edit($event)"
              (disable)="disabled.set(true)"
              (enable)="disabled.set(false)"
            />
          }
        } @empty {
          @if (screen()) {
            <p data-hook="empty-address-container">You currently have no addresses</p>
          }
        }
      </div>
      <button #addButton type="button" class="qz-button-solid" (click)="add()">Add New Address</button>
    } @else {
      @if (screen()) {
        <h3 tabindex="-1">{{ mode() === 'new' ? 'Add a New Address' : 'Edit Address' }}</h3>
      }
      <qz-address-form
        [address]="underEdit()"
        [entry]="screen()?.entryOf(underEdit()) ?? {}"
        [saveWith]="screen()?.saveAddress"
        (onComplete)="finish($event)"
      />
    }
  `,
  styles: `
    :host,
    .qz-rows {
      display: grid;
      gap: var(--qz-space-3);
    }
    .qz-waiting {
      opacity: 0.5;
      pointer-events: none;
    }
    h3 {
      margin: 0;
      border-radius: var(--qz-radius-1);
      font: var(--qz-weight-strong) var(--qz-text-3) / var(--qz-line) var(--qz-font);
    }
    button {
      justify-self: start;
      margin: 0;
    }
    :host(.qz-in-app) .qz-rows {
      max-height: calc(100dvh - 200px);
      overflow: auto;
    }
    :host(.qz-in-app) button {
      width: 100%;
    }
  `,
  host: { '[class.qz-in-app]': 'appView()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageAddressesComponent {
  readonly customer = input.required<CustomerModel>();
  readonly appView = input(false, { transform: booleanAttribute });
  readonly screen = input<AddressBookScreen>();

  private readonly profile = inject(ProfilePageService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly addButton = viewChild<ElementRef<HTMLElement>>('addButton');

  protected readonly mode = signal<'list' | 'new' | 'edit'>('list');
  protected readonly underEdit = signal<Address | undefined>(undefined);
  protected readonly disabled = signal(false);
  protected readonly choice = computed(() => (this.screen()?.shouldShowSelect() ? this.screen() : undefined));
  protected readonly addresses = computed(
    () =>
      this.screen()?.getAddresses() ??
      [...this.customer().addresses].reverse().sort((one, other) => Number(other.default) - Number(one.default)),
  );

  constructor() {
    effect(() => this.profile.setItemsCount(this.addresses().length));
    let before = this.mode();
    afterDrawing(this.mode, (mode) => {
      if (mode === before) return;
      // Whatever was pressed is gone.
      if (mode === 'list') this.returnFocus();
      else this.host.querySelector<HTMLElement>('h3, input, button')?.focus();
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

  /** @param saved nothing when the form was left */
  protected finish(saved: unknown): void {
    this.mode.set('list');
    if (saved && !this.underEdit()) this.choice()?.hideAddress();
  }

  /** The pressed control is gone, and the focus with it: it goes back to the changed address, if there is one. */
  protected returnFocus(): void {
    setTimeout(() => {
      if (!isFocusFree()) return;
      const place = this.addresses().findIndex(({ id }) => sameId(id, this.underEdit()?.id));
      const row = this.host.querySelector(`.qz-rows > :nth-child(${place + 1})`);
      (row?.querySelector<HTMLElement>('[aria-label^="Edit "]') ?? this.addButton()?.nativeElement)?.focus();
    });
  }
}
