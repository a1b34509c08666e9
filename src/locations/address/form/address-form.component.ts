import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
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
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../../kit/address-field/google-maps-autocomplete.directive';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { base64 } from '../../../shared/base64';
import { errorText } from '../../../shared/error-text';
import { CHECKED_FIELDS, type CheckedField, NOT_VERIFIED, checkAddress } from '../address-check';
import { GeoAddressService } from '../geo-address.service';
import { type MapPlace, type PlaceAddress, typedAddress } from '../place-address';
import {
  type AddressField,
  AddressFieldsComponent,
  type AddressKey,
  type FieldProblem,
  TOWN_FIELDS,
  fieldName,
  textsOf,
} from './address-fields.component';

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

const NOT_CHECKED = "We can't check this address right now. Please make sure that it is right, and save it once more.";

/** What a save answers with. For a guest nothing is saved, and only the new address is there. */
export type SavedAddresses = Partial<AddressBook>;

/**
 * Adds an address to the customer's book, or edits one. He first picks a place, then completes the fields, and the map
 * has to agree with them.
 */
@Component({
  selector: 'qz-address-form',
  imports: [AddressFieldsComponent, GOOGLE_MAPS_AUTOCOMPLETE, SpinnerComponent],
  templateUrl: './address-form.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './address-form.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressFormComponent {
  /** The address to edit; none for a new one. It stays as it is until the server has the changes. */
  readonly address = input<AddressRecord | null>();
  readonly showCancel = input(true);

  /** What was saved; nothing when the form was left. */
  readonly onComplete = output<SavedAddresses | void>();

  private readonly addresses = inject(GeoAddressService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly customers = inject(CustomerManager);
  private readonly injector = inject(Injector);
  private readonly form = viewChild(AddressFieldsComponent);
  private readonly search = viewChild<ElementRef<HTMLElement>>('search');
  private readonly saveButton = viewChild<ElementRef<HTMLElement>>('save');

  /** A new copy of the same address, which every change of the customer brings, leaves what was typed alone. */
  private readonly edited = linkedSignal<AddressRecord | null | undefined, Address>({
    source: this.address,
    computation: (address, previous) =>
      previous && sameId(previous.source?.id, address?.id) ? previous.value : new Address(address ?? {}),
  });
  private readonly googleAddress = signal<PlaceAddress | undefined>(undefined);
  /** The texts that the map could not be asked about. Who saves them once more knows what he does. */
  private vouchedFor = '';

  protected readonly editMode = computed(() => Boolean(this.address()));
  protected readonly shouldShowForm = linkedSignal(() => this.editMode());
  protected readonly texts = linkedSignal(() => textsOf(this.edited()));
  protected readonly loading = signal(false);
  protected readonly errorMsg = signal('');
  protected readonly fieldErrors = signal<Readonly<Partial<Record<AddressKey, FieldProblem>>>>({});
  protected readonly isSaved = computed(() => this.edited().id != null);
  protected readonly fields = FIELDS;

  protected onAutocompleteSelected(place: MapPlace): void {
    const address = this.addresses.autocompleteFormat(place) ?? undefined;
    this.googleAddress.set(address);
    this.openFields(address, 'apt');
  }

  /** Without the map the fields are filled in by hand, beginning with what was typed so far. */
  protected onMapMissing(text: string): void {
    this.openFields(typedAddress(text) ?? { street_address: text }, 'street_address');
  }

  protected onTyped({ key, text }: { readonly key: AddressKey; readonly text: string }): void {
    this.texts.update((texts) => ({ ...texts, [key]: text }));
  }

  protected updateField(key: AddressKey): void {
    this.onTyped({ key, text: this.googleAddress()?.[key as CheckedField] ?? '' });
    this.fieldErrors.update(({ [key]: _mended, ...others }) => others);
    this.form()?.field(key).focus();
  }

  protected async submit(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    this.clearErrors();
    try {
      if (await this.isVerified()) this.onComplete.emit(await this.save(this.addressToSave()));
    } catch (failure) {
      this.errorMsg.set(errorText(failure));
    } finally {
      this.loading.set(false);
      // The disabled fields have lost the focus.
      this.focusLater(() => this.form()?.problem ?? this.saveButton()?.nativeElement);
    }
  }

  protected cancel(): void {
    this.clearErrors();
    const isLeaving = this.editMode() || !this.shouldShowForm();
    this.shouldShowForm.set(false);
    if (isLeaving) {
      this.edited.set(new Address());
      this.onComplete.emit();
    } else this.focusLater(() => this.search()?.nativeElement);
  }

  private openFields(address: AddressRecord | undefined, focused: AddressKey): void {
    this.edited.set(new Address(address));
    this.shouldShowForm.set(true);
    this.focusLater(() => this.form()?.field(focused));
  }

  /** Once everything is drawn as it is now. */
  private focusLater(find: () => HTMLElement | undefined): void {
    afterNextRender(() => find()?.focus(), { injector: this.injector });
  }

  private clearErrors(): void {
    this.errorMsg.set('');
    this.fieldErrors.set({});
  }

  /** Whether the map agrees, or could not be asked for the second time. */
  private async isVerified(): Promise<boolean> {
    const texts = this.texts();
    const known = this.googleAddress();
    if (known && CHECKED_FIELDS.every((field) => texts[field] === (known[field] ?? ''))) return true;
    const { place, wrong, isOpen } = await checkAddress(this.addresses, texts);
    this.googleAddress.set(place);
    const problems = [...wrong].flatMap(([field, value]): [AddressKey, FieldProblem][] => {
      if (texts[field]) return [[field, value ? { offer: `is it "${value}"?` } : {}]];
      return value ? [[field, { offer: `${fieldName(field)} can't be empty` }]] : [];
    });
    if (isOpen) return this.isVouchedFor(JSON.stringify(texts));
    this.fieldErrors.set(Object.fromEntries(problems));
    if (problems.length) this.errorMsg.set(NOT_VERIFIED);
    return !problems.length;
  }

  private isVouchedFor(texts: string): boolean {
    const missing = CHECKED_FIELDS.filter((field) => !this.texts()[field].trim());
    if (missing.length) {
      this.fieldErrors.set(
        Object.fromEntries(missing.map((field) => [field, { text: `${fieldName(field)} can't be empty` }])),
      );
      return false;
    }
    if (this.vouchedFor === texts) return true;
    this.vouchedFor = texts;
    this.errorMsg.set(NOT_CHECKED);
    return false;
  }

  private addressToSave(): AddressRecord {
    const { title, recipient_name, apt, ...typed } = this.texts();
    const { id } = this.edited();
    const place: AddressRecord = this.googleAddress() ?? { ...typed, country_code: 'US' };
    return new Address({
      ...place,
      apt: apt || place.apt,
      title: title || `${place.street_address} - ${place.city}`,
      recipient_name,
      ...(id != null && { id }),
    });
  }

  private async save(address: AddressRecord): Promise<SavedAddresses> {
    if (address.id != null) return this.customers.updateAddress(address);
    if (this.customers.getCustomer().isGuestCustomerCheckout) return { new_address: withOwnId(address) };
    // The state says enough about where goods go; the address itself is nobody else's business.
    this.analytics.trackEvent({ category: 'Customer', action: 'addDeliveryAddress', label: address.state ?? '' });
    return this.customers.addAddress(address);
  }
}

/** A guest's address is known to this page only. */
function withOwnId(address: AddressRecord): AddressRecord {
  const { street_address, city, state, zipcode, country_code } = address;
  const full_address = [street_address, city, state, zipcode, country_code].filter(Boolean).join(', ');
  return new Address({ ...address, full_address, id: base64(full_address) });
}
