import { Injectable, inject } from '@angular/core';
import { foundPlaces } from '../../kit/maps/map-pages';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { type Barcode, nativeBridge } from '../../shared/native-bridge';
import { AppConfigService } from '../shell/app-config.service';
import { type AppStore, MerchantsService } from '../shell/merchants.service';
import { CordavaService } from './cordava.service';

/** What screens ask the phone for. A browser does what it can of it. */
@Injectable({ providedIn: 'root' })
export class PhoneServices {
  private readonly config = inject(AppConfigService);
  private readonly merchants = inject(MerchantsService);
  private readonly phone = inject(CordavaService);

  /** Calls back with what was scanned, or typed in a browser, and not at all without it. */
  async scanBarcode(callback: (found: Barcode) => void): Promise<void> {
    if (this.phone.isPhone()) return this.phone.scanBarcode(callback);
    const text = window.prompt('Enter the barcode in the input below:');
    if (text) callback({ text });
  }

  hasRateUs(): boolean {
    const isKnown = this.phone.isAndroid() || /^\d+$/.test(this.config.getParam('appleId'));
    return nativeBridge()?.review !== undefined && isKnown;
  }

  /** Opens the page of the app in the store that it came from. */
  rateUs(): void {
    if (!this.hasRateUs()) return Logger.log("We can't use the RateUs feature.");
    const app = this.config.getParam(this.phone.isAndroid() ? 'packageName' : 'appleId');
    nativeBridge()!.review!.open(
      app,
      () => Logger.log('Successfully launched store app'),
      (failure) => Logger.error('Error launching store app: ', failure),
    );
  }

  /** Leads the way to a store, by default to the present one. */
  openMerchantMap({ name = '', address }: AppStore = this.merchants.merchantData()): void {
    const destination = address?.full_address;
    if (!destination) Logger.log('No merchant data');
    else if (this.phone.isPhone()) {
      this.phone.openMap(destination, { destinationName: name, startName: 'Your location' });
    } else leavePage(foundPlaces(destination), { newWindow: true });
  }
}
