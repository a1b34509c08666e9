import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The place of a store's card while the stores load. */
@Component({
  selector: 'qz-merchant-card-place-holder',
  template: `
    <div class="merchant-draggable-element" aria-hidden="true">
      <div class="qz-loading-bar qz-name"></div>
      <div class="qz-loading-bar"></div>
      <div class="qz-loading-bar qz-short"></div>
      <div class="qz-loading-bar qz-short"></div>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    div div {
      height: var(--qz-text-1);
      margin: 0 0 var(--qz-space-3);
    }
    div .qz-name {
      width: 60%;
      height: var(--qz-text-4);
    }
    div .qz-short {
      width: 40%;
    }
    .merchant-draggable-element {
      padding: var(--qz-space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantCardPlaceHolderComponent {}
