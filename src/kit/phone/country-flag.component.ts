import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The letters of a country as its flag, which most devices have among their characters. */
export const flagOf = (country: string): string =>
  String.fromCodePoint(...Array.from(country.toUpperCase(), (letter) => letter.charCodeAt(0) - 65 + 0x1f1e6));

/** Shows within a phone number's field which country the number belongs to. The field's own line is what it stands in. */
@Component({
  selector: 'qz-country-flag',
  template: `@if (country(); as letters) {
    <span [class]="'fi fi-' + letters.toLowerCase() + ' flag'">{{ flag() }}</span>
  }`,
  styles: `
    :host {
      position: absolute;
      inset-block: 0;
      inset-inline-end: var(--qz-space-3);
      display: grid;
      align-items: center;
      pointer-events: none;
    }
  `,
  host: { 'aria-hidden': 'true' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CountryFlagComponent {
  /** Two letters; nothing as long as the digits don't tell. */
  readonly country = input<string>();

  protected readonly flag = computed(() => flagOf(this.country() ?? ''));
}
