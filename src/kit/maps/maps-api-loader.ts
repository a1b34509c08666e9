import { Injectable } from '@angular/core';
import { Outcome } from '../../core/state/outcome';
import { loadScript } from '../../shared/load-script';
import { Logger } from '../../shared/logger';
import { settings } from '../../shared/settings';
import { onStoreSite } from '../../shared/store-pages';

const CALLBACK = 'qzMapsLoaded';

declare global {
  interface Window {
    /** Set by unit tests, where no map may be asked for. */
    qzRunningUnitTests?: unknown;
    qzMapsLoaded?: () => void;
  }
}

/** Loads the maps script of Google Maps Platform when the first address field or map needs it. */
@Injectable({ providedIn: 'root' })
export class MapsApiLoader {
  /** Also part of the addresses of map pictures. */
  readonly API_KEY = settings.mapsKey;

  private loaded?: Outcome<true>;

  /** Reports once, with true, when maps are there. After a failure the next call tries again. */
  load(): Outcome<true> {
    if (!this.loaded) {
      this.loaded = new Outcome(this.start());
      this.loaded.catch((failure: unknown) => {
        Logger.error('Maps API loader failed', failure);
        this.loaded = undefined;
      });
    }
    return this.loaded;
  }

  private start(): Promise<true> {
    return new Promise((resolve, reject) => {
      if (window.qzRunningUnitTests) return;
      if (!settings.mapsScript) return reject(new Error('Maps are switched off'));
      // The script is ready only when it calls back, not yet when it has loaded.
      window[CALLBACK] = () => resolve(true);
      loadScript(this.address).catch(reject);
    });
  }

  private get address(): string {
    const address = new URL(onStoreSite(settings.mapsScript), document.baseURI);
    address.searchParams.set('key', this.API_KEY);
    address.searchParams.set('libraries', 'places,geometry');
    address.searchParams.set('callback', CALLBACK);
    return address.href;
  }
}
