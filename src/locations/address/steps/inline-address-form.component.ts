import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal } from '@angular/core';
import { GuestCheckoutService } from '../../../core/cart/order/guest-checkout.service';
import type { AddressRecord } from '../../../core/models/address';
import type { PlacePrediction } from '../../../kit/maps/maps.service';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { base64 } from '../../../shared/base64';
import { historyEntry } from '../../../shared/history-entry';
import { Logger } from '../../../shared/logger';
import {
  type AddressCheck,
  CHECKED_FIELDS,
  NOT_VERIFIED,
  NO_NUMBER,
  checkAddress,
  isWholeStreet,
  missingIn,
} from '../address-check';
import {
  type AddressField,
  AddressFieldsComponent,
  type AddressKey,
  type AddressTexts,
  type FieldProblem,
  TOWN_FIELDS,
  missingText,
  textsOf,
} from '../form/address-fields.component';
import { GeoAddressService } from '../geo-address.service';
import { typedAddress } from '../place-address';

const TYPING_PAUSE_MS = 300;
/** Safari refuses a page that writes more often than some three times a second. */
const KEEPING_PAUSE_MS = 500;
const HALF_TYPED = 'qz_halfTypedAddress';

const FIELDS: readonly AddressField[] = [
  {
    key: 'street_address',
    label: 'Address',
    placeholder: 'Address',
    hook: 'address-input-autocomplete',
    isRequired: true,
    hasSuggestions: true,
    columns: 6,
  },
  {
    key: 'apt',
    label: 'Apartment, floor, etc. (optional)',
    hook: 'address-input-apt',
    autocomplete: 'address-line2',
    columns: 6,
  },
  ...TOWN_FIELDS,
  {
    key: 'recipient_name',
    label: 'Recipient Name (optional)',
    hook: 'address-input-recipient',
    autocomplete: 'name',
    columns: 6,
  },
];

/** The same address of the same person has the same one. It never leaves the browser. */
const idOf = ({ full_address, apt, recipient_name }: AddressRecord): string =>
  base64([full_address, apt, recipient_name].map((text) => text ?? '').join('_'));

/** The checkout step in which a guest types where his order goes. The map has to agree before the order is placed. */
@Component({
  selector: 'qz-inline-address-form',
  imports: [AddressFieldsComponent],
  templateUrl: './inline-address-form.component.html',
  styleUrl: './inline-address-form.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InlineAddressFormComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();

  /** Takes each address that an order can go to. */
  readonly addressSelected = input<(address: AddressRecord) => void>();

  private readonly addresses = inject(GeoAddressService);
  private readonly guests = inject(GuestCheckoutService);
  private readonly stored = this.guests.getLatestAddressDetails();

  private readonly chosen = computed(() => this.checkoutStatus().checkoutData.address);
  /** Nothing until the guest changes something: then only what he typed counts. */
  private readonly typed = signal(historyEntry.get(HALF_TYPED) as AddressTexts | undefined);
  protected readonly texts = computed(() => this.typed() ?? textsOf(this.chosen() ?? this.stored));

  private readonly missing = computed(() => missingIn(this.texts()));
  /** What the map has to agree with, as one text. */
  private readonly question = computed(() => JSON.stringify(CHECKED_FIELDS.map((field) => this.texts()[field].trim())));
  private readonly answer = signal<{ readonly question: string; readonly check: AddressCheck } | undefined>(undefined);
  private readonly check = computed(() =>
    this.answer()?.question === this.question() ? this.answer()!.check : undefined,
  );
  /** The address as it can be ordered to; nothing while something is missing, wrong or being checked. */
  private readonly usable = computed((): AddressRecord | undefined => {
    const check = this.check();
    if (!check || check.wrong.size || isWholeStreet(check.place) || this.missing().length) return undefined;
    const { apt, recipient_name, street_address, city, state, zipcode } = this.texts();
    const place: AddressRecord = check.place ?? { street_address, city, state, zipcode, country_code: 'US' };
    const line = [place.street_address, place.city, place.state, place.zipcode, place.country_code];
    const address = { ...place, apt, recipient_name, full_address: line.filter(Boolean).join(', ') };
    return { ...address, id: idOf(address) };
  });

  /** Fields that the guest has been in, and all once the order was to be placed. */
  private readonly visited = signal<ReadonlySet<AddressKey>>(new Set());
  protected readonly fieldErrors = computed(() => {
    const errors = new Map<AddressKey, FieldProblem>();
    for (const [field, known] of this.check()?.wrong ?? []) {
      errors.set(field, known ? { text: 'Did you mean', offer: known, after: '?' } : {});
    }
    if (!errors.size && isWholeStreet(this.check()?.place)) errors.set('street_address', { text: NO_NUMBER });
    for (const field of this.missing()) {
      if (this.visited().has(field)) errors.set(field, missingText(field, this.texts()));
    }
    return Object.fromEntries(errors) as Partial<Record<AddressKey, FieldProblem>>;
  });
  /** Only what was checked can have failed. */
  protected readonly errorMsg = computed(() => {
    const check = this.check();
    return check?.wrong.size && !isWholeStreet(check.place) ? NOT_VERIFIED : '';
  });
  private readonly isLookingUp = signal(false);
  protected readonly isChecking = computed(
    () => this.isLookingUp() || (!this.missing().length && this.check() === undefined),
  );
  /** Also in the moment before what he typed is handed over. */
  readonly isPending = computed(() => {
    const address = this.usable();
    return this.isChecking() || Boolean(address && this.typed() && address.id !== this.chosen()?.id);
  });
  protected readonly isUnchecked = computed(() => this.check()?.isOpen ?? false);
  protected readonly fields = FIELDS;

  readonly mistake = computed(() => (this.missing().length ? undefined : 'Please check your delivery address'));
  readonly hasValue = computed(() => Boolean(this.chosen()));
  readonly canCheckout = this.hasValue;
  readonly title = computed(() =>
    this.hasValue() ? richText`Your <b>Delivery</b> Address` : richText`Enter a <b>Delivery</b> Address`,
  );

  constructor() {
    // A whole address is kept with what else is chosen.
    effect((onCleanup) => {
      const halfTyped = this.usable() ? undefined : this.typed();
      if (halfTyped === historyEntry.get(HALF_TYPED)) return;
      const timer = setTimeout(() => historyEntry.set(HALF_TYPED, halfTyped), KEEPING_PAUSE_MS);
      onCleanup(() => clearTimeout(timer));
    });
    effect((onCleanup) => {
      if (this.missing().length || this.check()) return;
      const question = this.question();
      const timer = setTimeout(() => void this.ask(question), TYPING_PAUSE_MS);
      onCleanup(() => clearTimeout(timer));
    });
    effect((onCleanup) => {
      const address = this.usable();
      // The address of an earlier visit, which the checkout offers by itself, is nothing that he has chosen.
      if (!address || (this.chosen() && !this.typed())) return;
      const timer = setTimeout(() => this.handOver(address), TYPING_PAUSE_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  reflectCheckoutError(): boolean {
    this.visited.set(new Set(CHECKED_FIELDS));
    return this.usable() !== undefined;
  }

  protected onTyped({ key, text }: { readonly key: AddressKey; readonly text: string }): void {
    this.typed.set({ ...this.texts(), [key]: text });
    if (!text) this.onLeft(key);
  }

  protected onLeft(key: AddressKey): void {
    this.visited.update((visited) => new Set(visited).add(key));
  }

  /** Enter behind nothing but a street, or a zip code, asks for the rest of it. What the map lacks is left to the guest. */
  protected async complete(): Promise<void> {
    const { street_address, apt, city, state, zipcode } = this.texts();
    const isAlone = street_address.trim() && ![apt, city, state, zipcode].some(Boolean);
    if (isAlone) await this.suggestionSelected({ description: street_address });
    this.visited.set(new Set(CHECKED_FIELDS));
  }

  protected async suggestionSelected({ description }: Pick<PlacePrediction, 'description'>): Promise<void> {
    const before = this.texts();
    this.isLookingUp.set(true);
    try {
      const place = await this.findPlace(description);
      if (!place) return;
      const { title: _, recipient_name: __, ...found } = textsOf(place);
      // What he typed meanwhile is newer.
      const now = this.texts();
      const changes = Object.entries(found).filter(([key]) => now[key as AddressKey] === before[key as AddressKey]);
      this.typed.set({ ...now, ...Object.fromEntries(changes) });
    } finally {
      this.isLookingUp.set(false);
    }
  }

  /** Takes everything that the map has in place of what was typed. */
  protected updateAddressBasedOnSuggestion(): void {
    const known = [...(this.check()?.wrong ?? [])].filter(([, value]) => value);
    this.typed.set({ ...this.texts(), ...Object.fromEntries(known) });
  }

  protected checkAgain(): void {
    this.answer.set(undefined);
  }

  private async ask(question: string): Promise<void> {
    const check = await checkAddress(this.addresses, this.texts());
    if (question === this.question()) this.answer.set({ question, check });
  }

  private async findPlace(description: string) {
    try {
      return await this.addresses.geocodeAddress(description);
    } catch (failure) {
      Logger.error('A suggested address could not be looked up', failure);
      return typedAddress(description);
    }
  }

  private handOver(address: AddressRecord): void {
    if (address.id === this.chosen()?.id) return;
    this.guests.storeLatestAddressDetails(address);
    this.addressSelected()?.(address);
  }
}
