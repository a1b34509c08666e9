import { Injectable } from '@angular/core';
import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { readPhone } from '../phone/phone-number';
import { isValidHttps } from './is-valid-https';

/** Tests for what people type. It knows the phone numbers of all countries, so load it when there is one to test. */
@Injectable({ providedIn: 'root' })
export class InputValidationService {
  readonly isValidHttps = isValidHttps;

  /** Numbers without a country code are those of the United States. */
  isValidPhoneNumber(text: string): boolean {
    return readPhone(text).isValid;
  }

  /** The country of a number, as two letters, as soon as its digits tell. */
  countryOf(text: string): string | undefined {
    return readPhone(text).country;
  }

  formControlValidation(
    test: (text: string) => boolean,
    control: AbstractControl<string | null>,
    errorKey: string,
  ): ValidationErrors | null {
    return test(control.value ?? '') ? null : { [errorKey]: true };
  }

  /** A rule for a control: no number is fine, half of one is not. */
  readonly phoneFormControlValidation = (control: AbstractControl<string | null>): ValidationErrors | null =>
    control.value
      ? this.formControlValidation((text) => this.isValidPhoneNumber(text), control, 'invalidPhoneNumber')
      : null;
}
