import { Injectable } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { loadScript } from '../../shared/load-once';
import { settings } from '../../shared/settings';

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

  private loaded?: ReplaySubject<true>;

  /** Reports once, with true, when maps are there. After a failure the next call tries again. */
  load(): Observable<true> {
    this.loaded ??= this.start();
    return this.loaded.asObservable();
  }

  private start(): ReplaySubject<true> {
    const loaded = new ReplaySubject<true>(1);
    if (window.qzRunningUnitTests) return loaded;
    const fail = (failure: unknown) => {
      this.loaded = undefined;
      loaded.error(failure);
    };
    if (!settings.mapsScript) {
      queueMicrotask(() => fail(new Error('Maps are switched off')));
      return loaded;
    }
    // The script is ready only when it calls back, not yet when it has loaded.
    window[CALLBACK] = () => {
      loaded.next(true);
      loaded.complete();
    };
    loadScript(this.address).catch(fail);
    return loaded;
  }

  private get address(): string {
    const address = new URL(settings.mapsScript, document.baseURI);
    address.searchParams.set('key', this.API_KEY);
    address.searchParams.set('libraries', 'places,visualization,drawing,geometry');
    address.searchParams.set('callback', CALLBACK);
    return address.href;
  }
}
