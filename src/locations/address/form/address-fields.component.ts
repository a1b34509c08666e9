import { ChangeDetectionStrategy, Component, ElementRef, inject, input, model, output } from '@angular/core';
import { AddressSuggestionsDirective } from '../../../kit/address-field/address-suggestions.directive';
import { FocusMeDirective } from '../../../kit/forms/focus-me.directive';
import type { PlacePrediction } from '../../../kit/maps/maps.service';
import { NO_STREET } from '../address-check';

export type AddressKey = 'street_address' | 'apt' | 'city' | 'state' | 'zipcode' | 'title' | 'recipient_name';
export type AddressTexts = Readonly<Record<AddressKey, string>>;

export interface AddressField {
  readonly key: AddressKey;
  readonly label: string;
  readonly hook: string;
  /** What the browser may fill in. */
  readonly autocomplete?: string;
  readonly isRequired?: boolean;
  /** Of the six columns of the form. */
  readonly columns: number;
  readonly placeholder?: string;
  /** Whether places are offered while one types. */
  readonly hasSuggestions?: boolean;
}

/** What is wrong with a field. The offered text is a button that puts it right. */
export interface FieldProblem {
  readonly text?: string;
  readonly offer?: string;
  readonly after?: string;
}

/** City, state and zip code, as every address has them. */
export const TOWN_FIELDS: readonly AddressField[] = [
  {
    key: 'city',
    label: 'City',
    hook: 'address-input-city',
    autocomplete: 'address-level2',
    isRequired: true,
    columns: 2,
  },
  {
    key: 'state',
    label: 'State',
    hook: 'address-input-state',
    autocomplete: 'address-level1',
    isRequired: true,
    columns: 2,
  },
  {
    key: 'zipcode',
    label: 'Zip Code',
    hook: 'address-input-zipcode',
    autocomplete: 'postal-code',
    isRequired: true,
    columns: 2,
  },
];

/** The key as a name: "Street address". */
export const fieldName = (key: AddressKey): string => {
  const words = key.replace(/_+/g, ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
};

/** What is said of a field that still lacks something. */
export const missingText = (key: AddressKey, texts: AddressTexts): FieldProblem => ({
  text: texts[key].trim() ? NO_STREET : `${fieldName(key)} can't be empty`,
});

/** The texts of a record, which may lack some. */
export const textsOf = (record: Partial<Record<AddressKey, string | null>> | null = {}): AddressTexts => {
  const { street_address, apt, city, state, zipcode, title, recipient_name } = record ?? {};
  return {
    street_address: street_address ?? '',
    apt: apt ?? '',
    city: city ?? '',
    state: state ?? '',
    zipcode: zipcode ?? '',
    title: title ?? '',
    recipient_name: recipient_name ?? '',
  };
};

let forms = 0;

/** The text fields of an address, each with what is wrong with it. */
@Component({
  selector: 'qz-address-fields',
  imports: [AddressSuggestionsDirective, FocusMeDirective],
  templateUrl: './address-fields.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './address-fields.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressFieldsComponent {
  readonly fields = input.required<readonly AddressField[]>();
  readonly texts = input.required<AddressTexts>();
  readonly problems = input<Readonly<Partial<Record<AddressKey, FieldProblem>>>>({});
  readonly disabled = input(false);
  /** The field that is to take the focus; none once it was left. */
  readonly focused = model<AddressKey>();

  readonly typed = output<{ readonly key: AddressKey; readonly text: string }>();
  readonly left = output<AddressKey>();
  readonly suggestionSelected = output<PlacePrediction>();
  readonly offerTaken = output<AddressKey>();

  protected readonly id = `qz-address-${++forms}`;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The first field that something is wrong with. */
  get problem(): HTMLElement | undefined {
    return this.host.querySelector<HTMLElement>('[aria-invalid=true]') ?? undefined;
  }

  protected type(key: AddressKey, { target }: Event): void {
    this.typed.emit({ key, text: (target as HTMLInputElement).value });
  }
}
