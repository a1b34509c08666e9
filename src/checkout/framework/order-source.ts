import { Injectable, inject } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { VornNetService } from '../../core/rest/vorn-net.service';

/** Where an order comes from, as totals and orders tell the server. */
@Injectable({ providedIn: 'root' })
export class OrderSource {
  private readonly config = inject(SellerConfig);
  private isUsingAdBlock = false;
  /** The page around a frame, as it names itself. */
  pageAround?: string;

  constructor() {
    inject(VornNetService)
      .isAdBlockRunning()
      .subscribe((isRunning) => (this.isUsingAdBlock = isRunning));
  }

  get transactionData() {
    return { ablk: this.isUsingAdBlock };
  }

  get sourceURL(): string | undefined {
    if (this.pageAround) return this.pageAround;
    return this.config.isMobileApp ? window.ostrelWidgetLoaderConfig?.clientOrigin : window.location.href;
  }
}
