import { Injectable, inject } from '@angular/core';
import { ConfigReader } from './config-reader';
import type { RawGlobalConfig } from './global-config';
import { GlobalConfigInitializer } from './global-config-initializer';

const LINK_CHECK = 1000;
const LINK_PATIENCE = 10_000;

/** The page's configuration as elements and services ask for it. Its getters are those of `ConfigReader`. */
@Injectable({ providedIn: 'root' })
export class ConfigManagerService extends ConfigReader {
  private readonly initializer = inject(GlobalConfigInitializer);

  constructor() {
    super();
    this.bootstrapIfPossible();
  }

  /** A raw configuration that the page set before start-up is read as soon as the service is needed. */
  bootstrapIfPossible(): void {
    this.initializer.initializeIfPossible();
  }

  fromRaw(raw: RawGlobalConfig | null | undefined): void {
    this.initializer.fromRaw(raw);
  }

  /** Resolves once it is known on what terms the business buys here; a consumer has no such terms to wait for. */
  async waitForLinkMetadata(): Promise<void> {
    if (!this.portfolioMode) return;
    const end = Date.now() + LINK_PATIENCE;
    while (!this.hasSupplyLinkMetadata) {
      if (Date.now() >= end) throw new Error('Failed retrieving the link metadata');
      await new Promise((resolve) => setTimeout(resolve, LINK_CHECK));
    }
  }
}
