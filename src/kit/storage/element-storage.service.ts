import { Injectable } from '@angular/core';
import { Outcome } from '../../core/state/outcome';
import { localStore } from '../../shared/storage';

/**
 * Small texts that outlive the visit, kept by this window. The operation itself happens at the call, whether or not
 * anyone follows the stream.
 */
@Injectable({ providedIn: 'root' })
export class ElementStorageService {
  store(key: string, value: string | number): Outcome<void> {
    localStore.set(key, String(value));
    return Outcome.of(undefined);
  }

  fetch(key: string): Outcome<string | undefined> {
    return Outcome.of(localStore.get(key) ?? undefined);
  }

  remove(key: string): Outcome<void> {
    localStore.remove(key);
    return Outcome.of(undefined);
  }
}
