import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { Address, type AddressRecord } from '../../../core/models/address';
import { sameId } from '../../../core/models/same-id';
import type { AddressBook } from '../../../core/rest/answers';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { failureText } from '../../../kit/state/failure-text';
import { onceDrawn } from '../../../kit/state/once-drawn';
import { base64 } from '../../../shared/base64';
import { errorText } from '../../../shared/error-text';
import {
  CHECKED_FIELDS,
  type CheckedField,
  NOT_VERIFIED,
  NO_NUMBER,
  checkAddress,
  isWholeStreet,
  missingIn,
} from '../address-check';
import { GeoAddressService } from '../geo-address.service';
import { type MapPlace, type PlaceAddress, typedAddress } from '../place-address';
import {
  type AddressField,
  AddressFieldsComponent,
  type AddressKey,
  type FieldProblem,
  TOWN_FIELDS,
  fieldName,
  missingText,
  textsOf,
} from './address-fields.component';
import { type AddressEntry, AddressSearchComponent } from './address-search.component';

const FIELDS: readonly AddressField[] = [
  {
    key: 'street_address',
    label: 'Address',
    hook: 'address-input-street',
    autocomplete: 'address-line1',
    isRequired: true,
    columns: 4,
  },
  {
    key: 'apt',
    label: 'APT/Suite (optional)',
    hook: 'address-input-apt',
    autocomplete: 'address-line2',
    columns: 2,
  },
  ...TOWN_FIELDS,
  { key: 'title', label: 'Title (Optional)', hook: 'address-input-title', autocomplete: 'off', columns: 3 },
  {
    key: 'recipient_name',
    label: 'Recipient Name (optional)',
    hook: 'address-input-recipient',
    autocomplete: 'name',
    columns: 3,
  },
];

const NOT_KNOWN =
  'We could not verify this address. Please make sure that it is right, and save it once more to keep it as it is.';
const NOT_CHECKED = "We can't check this address right now. Please make sure that it is right, and save it once more.";

/** What a save answers with. For a guest nothing is saved, and only the new address is there. */
export type SavedAddresses = Partial<AddressBook>;

/**
 * Adds an address to the customer's book, or edits one. First he picks a place, then he completes the fields, and the map
 * has to agree with them.
 */
@Component({
  selector: 'qz-address-form',
  imports: [AddressFieldsComponent, AddressSearchComponent, SpinnerComponent],
  templateUrl: './address-form.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './address-form.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressFormComponent {
  /** The address to edit; none for a new one. It stays as it is until the server has the changes. */
  readonly address = input<AddressRecord | null>();
  readonly showCancel = input(true);
  readonly entry = input<AddressEntry>({});
  /** Whether orders go to a new one from now on. */
  readonly becomesDefault = input(true);
  /** Saves it in place of the form, and says whether that was done. It tells the reason if not. */
  readonly saveWith = input<(address: AddressRecord) => PromiseLike<boolean>>();

  /** What was saved; nothing when the form was left. */
  readonly onComplete = output<SavedAddresses | void>();

  private readonly addresses = inject(GeoAddressService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly customers = inject(CustomerManager);
  private readonly injector = inject(Injector);
  private readonly form = viewChild(AddressFieldsComponent);
  private readonly search = viewChild(AddressSearchComponent);
  private readonly saveButton = viewChild<ElementRef<HTMLElement>>('save');

  /** A new copy of the same address, which every change of the customer brings, leaves what was typed alone. */
  private readonly edited = linkedSignal<AddressRecord | null | undefined, Address>({
    source: this.address,
    computation: (address, previous) =>
      previous && sameId(previous.source?.id, address?.id) ? previous.value : new Address(address ?? {}),
  });
  private readonly googleAddress = signal<PlaceAddress | undefined>(undefined);
  /** The texts that the map did not confirm. Saving them once more confirms them. */
  private vouchedFor = '';
  private readonly isByHand = signal(false);

  protected readonly editMode = computed(() => Boolean(this.address()));
  protected readonly shouldShowForm = linkedSignal(() => this.editMode());
  protected readonly texts = linkedSignal(() => textsOf(this.edited()));
  protected readonly focused = signal<AddressKey | undefined>(undefined);
  protected readonly loading = signal(false);
  protected readonly errorMsg = failureText();
  protected readonly fieldErrors = signal<Readonly<Partial<Record<AddressKey, FieldProblem>>>>({});
  protected readonly isSaved = computed(() => this.edited().id != null);
  protected readonly fields = FIELDS;

  protected onAutocompleteSelected(place: MapPlace): void {
    const address = this.addresses.autocompleteFormat(place) ?? undefined;
    this.googleAddress.set(address);
    this.isByHand.set(false);
    this.openFields(address, 'apt');
  }

  /** Begins with what was typed so far. */
  protected typeByHand(text: string): void {
    this.googleAddress.set(undefined);
    this.isByHand.set(this.entry().isByHand === true);
    this.openFields(typedAddress(text) ?? { street_address: text }, 'street_address');
  }

  protected onTyped({ key, text }: { readonly key: AddressKey; readonly text: string }): void {
    this.texts.update((texts) => ({ ...texts, [key]: text }));
    this.fieldErrors.update(({ [key]: _mended, ...others }) => others);
  }

  protected updateField(key: AddressKey): void {
    this.onTyped({ key, text: this.googleAddress()?.[key as CheckedField] ?? '' });
    this.focused.set(key);
  }

  protected async submit(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    this.clearErrors();
    const saved = await this.tryToSave();
    this.loading.set(false);
    if (saved) this.onComplete.emit(saved);
    // The disabled fields have lost the focus.
    else this.focusLater(() => this.form()?.problem ?? this.saveButton()?.nativeElement);
  }

  protected cancel(): void {
    this.clearErrors();
    const isLeaving = this.editMode() || !this.shouldShowForm();
    this.shouldShowForm.set(false);
    if (isLeaving) {
      this.edited.set(new Address());
      this.onComplete.emit();
    } else this.focusLater(() => this.search());
  }

  private async tryToSave(): Promise<SavedAddresses | undefined> {
    try {
      return (await this.isVerified()) ? await this.save(this.addressToSave()) : undefined;
    } catch (failure) {
      this.errorMsg.set(errorText(failure));
      return undefined;
    }
  }

  private openFields(address: AddressRecord | undefined, focused: AddressKey): void {
    this.edited.set(new Address(address));
    this.shouldShowForm.set(true);
    this.focused.set(focused);
  }

  /** Once everything is drawn as it is now. */
  private focusLater(find: () => { focus(): void } | undefined): void {
    onceDrawn(this.injector, () => find()?.focus());
  }

  private clearErrors(): void {
    this.errorMsg.set('');
    this.fieldErrors.set({});
  }

  /** Whether it is as it was saved or chosen, the map agrees, or the customer stands by it. */
  private async isVerified(): Promise<boolean> {
    const texts = this.texts();
    const isAs = (known: AddressRecord | undefined) =>
      known && CHECKED_FIELDS.every((field) => texts[field] === (known[field] ?? ''));
    // Some places are whole towns.
    if (isAs(this.googleAddress())) return this.isComplete() && this.isExact();
    this.googleAddress.set(undefined);
    if (this.isSaved() && isAs(this.edited())) return true;
    if (this.isByHand() || this.entry().isForBills) return this.isComplete();
    const { place, wrong, isOpen } = await checkAddress(this.addresses, texts);
    this.googleAddress.set(place);
    if (isOpen) return this.isVouchedFor(NOT_CHECKED);
    const problems = [...wrong].flatMap(([field, value]): [AddressKey, FieldProblem][] => {
      if (texts[field]) return [[field, value ? { offer: `is it "${value}"?` } : {}]];
      return value ? [[field, { offer: `${fieldName(field)} can't be empty` }]] : [];
    });
    this.fieldErrors.set(Object.fromEntries(problems));
    if (!problems.length) return this.isComplete() && this.isExact();
    const hasNumber = /\d/.test(texts.street_address);
    if (this.entry().isByHand && hasNumber) return this.isVouchedFor(NOT_KNOWN);
    this.errorMsg.set(hasNumber ? NOT_VERIFIED : NO_NUMBER);
    return false;
  }

  private isComplete(): boolean {
    const missing = missingIn(this.texts());
    if (!missing.length) return true;
    this.fieldErrors.set(Object.fromEntries(missing.map((field) => [field, missingText(field, this.texts())])));
    return false;
  }

  private isExact(): boolean {
    if (this.entry().isForBills || !isWholeStreet(this.googleAddress())) return true;
    this.fieldErrors.set({ street_address: { text: NO_NUMBER } });
    return false;
  }

  private isVouchedFor(warning: string): boolean {
    if (!this.isComplete()) return false;
    const texts = JSON.stringify(this.texts());
    if (this.vouchedFor === texts) {
      this.googleAddress.set(undefined);
      return true;
    }
    this.vouchedFor = texts;
    this.errorMsg.set(warning);
    return false;
  }

  private addressToSave(): AddressRecord {
    const { title, recipient_name, apt, ...typed } = this.texts();
    const { id, country_code } = this.edited();
    const { isByHand, isForBills } = this.entry();
    const place: AddressRecord = this.googleAddress() ?? {
      ...typed,
      country_code: country_code ?? 'US',
      ...(isByHand && !isForBills && id == null && { manual_address: true }),
    };
    return new Address({
      ...place,
      // Without a value an emptied field would not be sent.
      apt: apt || null,
      title: title || `${place.street_address} - ${place.city}`,
      recipient_name,
      ...(id != null && { id }),
    });
  }

  private async save(address: AddressRecord): Promise<SavedAddresses | undefined> {
    const saveWith = this.saveWith();
    if (saveWith) return (await saveWith(address)) ? {} : undefined;
    if (address.id != null) return this.customers.updateAddress(address);
    if (this.customers.getCustomer().isGuestCustomerCheckout) return { new_address: withOwnId(address) };
    // The state says enough about where goods go; the address itself is nobody else's business.
    this.analytics.trackEvent({ category: 'Customer', action: 'addDeliveryAddress', label: address.state ?? '' });
    return this.customers.addAddress(address, this.becomesDefault());
  }
}

/** A guest's address is known to this page only. */
function withOwnId(address: AddressRecord): AddressRecord {
  const { street_address, city, state, zipcode, country_code } = address;
  const full_address = [street_address, city, state, zipcode, country_code].filter(Boolean).join(', ');
  return new Address({ ...address, full_address, id: base64(full_address) });
}
