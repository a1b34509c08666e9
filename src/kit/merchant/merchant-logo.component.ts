/*
 * Shows the picture at the given address across the full width of its place, at most 200 pixels
 * high and uncropped.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

@Component({
  selector: 'qz-merchant-logo',
  template: `<img alt="Merchant logo" [src]="logo()" />`,
  styles: `
    img {
      display: block;
      width: 100%;
      max-height: 200px;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantLogoComponent {
  readonly logo = input.required<string>();
}
