import { Directive, inject, input } from '@angular/core';
import { FormFieldDirective } from './form-field.directive';

/** What browsers and password managers may fill in, by the customer's property that the store would fill in. */
const AUTOFILL: Readonly<Record<string, string>> = {
  name: 'name',
  first_name: 'given-name',
  last_name: 'family-name',
  email: 'email',
  phone_number: 'tel',
  date_of_birth: 'bday',
};
/** The store's people name what they ask for, but not that it is a secret. */
const SECRET = /birth|\b(licen[cs]e|permit|tax|ein|ssn|social security|passport|account|routing|card|pin)\b/i;
const AUTOFILL_BY_TYPE: Readonly<Record<string, string>> = { email: 'email', tel: 'tel' };

const among = (names: Readonly<Record<string, string>>, name = '') =>
  Object.hasOwn(names, name) ? names[name] : undefined;

/** The control of a field that has a single one. */
@Directive({
  selector: '[qzFieldInput]',
  host: {
    '[id]': 'frame.field().id',
    '[attr.placeholder]': '(hint() ?? frame.field().placeholder) || null',
    '[attr.required]': "frame.isRequired() ? '' : null",
    '[attr.autocomplete]': 'autofill()',
    '[attr.qz-secret]': "isSecret() ? '' : null",
    '[attr.aria-invalid]': "frame.problem() !== '' || null",
    '[attr.aria-describedby]': 'frame.problem() ? frame.problemId : null',
  },
})
export class FieldInputDirective {
  /** Stands in the empty field in place of the form's own hint. */
  readonly hint = input<string>();

  protected readonly frame = inject(FormFieldDirective);

  protected isSecret(): boolean {
    const { is_date_of_birth, label, placeholder, customer_populate_attr } = this.frame.field();
    return Boolean(is_date_of_birth) || SECRET.test([label, placeholder, customer_populate_attr].join(' '));
  }

  protected autofill(): string | null {
    const { customer_populate_attr, type } = this.frame.field();
    return among(AUTOFILL, customer_populate_attr) ?? among(AUTOFILL_BY_TYPE, type) ?? null;
  }
}
