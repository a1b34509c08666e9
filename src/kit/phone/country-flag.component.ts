import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { assetAddress } from '../../shared/assets';
import type { Picture } from '../steps/rich-text';

/** The flag of a country, which two letters name. */
export function flagOf(country: string): Picture {
  return {
    picture: assetAddress(`images/flags/${country.toUpperCase()}.svg`),
    className: `fi fi-${country.toLowerCase()} flag`,
  };
}

/** Stands within the line of a phone number's field and shows to which country the number belongs. */
@Component({
  selector: 'qz-country-flag',
  template: `@if (flag(); as shown) {
    <img alt="" [class]="shown.className" [src]="shown.picture" />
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
    img {
      width: 24px;
      height: 16px;
      border-radius: 2px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CountryFlagComponent {
  /** Nothing as long as the digits don't tell. */
  readonly country = input<string>();

  protected readonly flag = computed(() => {
    const country = this.country();
    return country ? flagOf(country) : undefined;
  });
}
