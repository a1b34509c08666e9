import { AsYouType } from 'libphonenumber-js/min';

/** What a text says as a phone number. Numbers without a country code are those of the United States. */
export interface PhoneReading {
  /** The text as it is written, as far as it goes. */
  readonly formatted: string;
  /** In the form that servers take: plus sign, country, number. Nothing while the digits are too few. */
  readonly international?: string;
  readonly isValid: boolean;
  /** As people of that country write it, or with its code when it is abroad. */
  readonly shown?: string;
  /** Two letters, as soon as the digits tell. */
  readonly country?: string;
}

export function readPhone(text: string): PhoneReading {
  const formatter = new AsYouType('US');
  const formatted = formatter.input(text);
  const number = formatter.getNumber();
  return {
    formatted,
    international: number?.number,
    isValid: formatter.isValid(),
    country: formatter.getCountry(),
    shown: number && (number.country === 'US' ? number.formatNational() : number.formatInternational()),
  };
}
