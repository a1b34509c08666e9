/*
 * Loads the barcodes once, when the component is created, and shows the one that belongs to this
 * app. While there is no code to show, the template draws nothing at all, neither a spinner nor an
 * error.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { IdentityBarcode } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { latestLoad } from '../../../kit/state/latest-load';

/** By this code the store's tills know who pays. Not every app has one. */
@Component({
  selector: 'qz-identity-barcode',
  template: `
    @if (barcode(); as code) {
      <h3>Your checkout code</h3>
      <img alt="Barcode" [src]="code.image" />
      <p>{{ code.raw?.data }}</p>
    }
  `,
  styles: `
    :host {
      text-align: center;
    }
    h3,
    p {
      margin: 0;
    }
    img {
      max-width: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IdentityBarcodeComponent {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);

  private readonly load = latestLoad<IdentityBarcode>();
  protected readonly barcode = computed(() => {
    const { enabled, app_barcode: codes } = this.load.value() ?? {};
    // The codes are keyed by bundle id as text. A switched-off feature, a missing list and an app
    // without an entry all end as undefined, which hides the block.
    return enabled ? codes?.[String(this.config.appBundleId)] : undefined;
  });

  constructor() {
    void this.load.run(async () => this.vornNet.appData.getIdentityBarcode());
  }
}
