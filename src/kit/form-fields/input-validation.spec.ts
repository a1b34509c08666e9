/*
 * Checks the phone rule through a form control, as a form would use it, and the https test by
 * itself.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { expect, it } from 'vitest';
import { InputValidationService } from './input-validation.service';

it('takes no phone number or a whole one, from any country, and addresses that begin with https', () => {
  const service = TestBed.inject(InputValidationService);
  const errorOf = (number: string | null) => new FormControl(number, service.phoneFormControlValidation).errors;
  for (const number of ['', null, '(914) 555-0111', '+44 20 7946 0000']) expect(errorOf(number)).toBeNull();
  for (const number of ['914555', '+44 20', 'wine']) expect(errorOf(number)).toEqual({ invalidPhoneNumber: true });
  // An empty text passes above only because the rule for the control returns null before it asks
  // this test.
  expect(service.isValidPhoneNumber('')).toBe(false);
  // The prefix must match exactly, capitals and spaces included.
  const addresses = ['https://', 'HTTPS://a.test', ' https://a.test', 'http://a.test', ''];
  expect(addresses.filter((address) => service.isValidHttps(address))).toEqual(['https://']);
});
