/*
 * Shows a row of card logos, or a single card icon on screens up to 599px wide. Both are in the
 * page, and the styles alone decide which is seen.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { IconComponent } from '../../../core/display/icon.component';
import { assetAddress } from '../../../shared/assets';
import { settings } from '../../../shared/settings';

/**
 * The keys are the file names of the pictures and the values their alt texts; the logos appear in
 * this order.
 */
const BRANDS = {
  mc: 'Mastercard',
  visa: 'Visa',
  amex: 'American Express',
  discover: 'Discover',
  diners: 'Diners',
} as const;

/**
 * Without a cardLogosHost the pictures come from the app's own assets: 'mc' becomes
 * images/cards/mc.png.
 */
const addressOf = (file: string): string =>
  settings.cardLogosHost
    ? `${settings.cardLogosHost}/checkoutshopper/images/logos/medium/${file}.png`
    : assetAddress(`images/cards/${file}.png`);

/** The cards that are taken. A phone has no room for them, and shows one card for all. */
@Component({
  selector: 'qz-card-logos',
  imports: [IconComponent],
  template: `
    @for (logo of logos; track logo.name) {
      <img width="40" height="26" [src]="logo.address" [alt]="logo.name" />
    }
    <qz-icon [icon]="cardIcon" />
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      gap: var(--qz-space-1);
    }
    qz-icon {
      display: none;
    }
    @media (max-width: 599px) {
      img {
        display: none;
      }
      qz-icon {
        display: inline-flex;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardLogosComponent {
  /**
   * Built once per component, so a later change of the settings doesn't reach logos already shown.
   */
  protected readonly logos = Object.entries(BRANDS).map(([file, name]) => ({ name, address: addressOf(file) }));
  protected readonly cardIcon = faCreditCard;
}
