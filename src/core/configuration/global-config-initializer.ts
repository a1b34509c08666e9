/*
 * Builds the window's record from raw data, taken from the window or handed in by a caller.
 * Creating the service first makes sure that some record exists.
 */
import { Injectable } from '@angular/core';
import { convertColours } from '../../shared/colours';
import { buildGlobalConfig } from './build-global-config';
import type { ActingAsEntity, GlobalConfig, RawGlobalConfig } from './global-config';
import { storedActingAsEntity, storedActorScope } from '../../shared/stored-entity';

/** Keeps the page's configuration record in step with the raw configuration that the server sent. */
@Injectable({ providedIn: 'root' })
export class GlobalConfigInitializer {
  isInitialized = false;

  readonly convertColorScheme = convertColours;

  constructor() {
    this.bootstrapGlobalConfig();
  }

  bootstrapGlobalConfig(): void {
    // Fills a gap and leaves an existing record alone.
    window.qzGlobalConfig ??= {};
  }

  get currentGlobalConfig(): GlobalConfig | undefined {
    return window.qzGlobalConfig;
  }

  get actingAsEntity(): ActingAsEntity | undefined {
    return storedActingAsEntity('vornnet');
  }

  get actorScope(): string {
    return storedActorScope();
  }

  initializeIfPossible(): void {
    this.fromRaw(window.qzRawGlobalConfig);
  }

  fromRaw(raw: RawGlobalConfig | null | undefined): void {
    // Without raw data the record and `isInitialized` stay as they are.
    if (!raw) return;
    // The old payment settings go into the new record, so a session begun with 'stripe' keeps it
    // at a store that names 'adyen'.
    window.qzGlobalConfig = buildGlobalConfig(raw, window.qzGlobalConfig?.paymentsConfig);
    this.isInitialized = true;
  }
}
