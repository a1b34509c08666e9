import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { localStore } from '../../shared/storage';
import { streamOf } from '../../core/state/streams';

/**
 * Small texts that outlive the visit, kept by this window. The operation itself happens at the call, whether or not
 * anyone follows the stream.
 */
@Injectable({ providedIn: 'root' })
export class ElementStorageService {
  store(key: string, value: string | number): Observable<void> {
    localStore.set(key, String(value));
    return streamOf(undefined);
  }

  fetch(key: string): Observable<string | undefined> {
    return streamOf(localStore.get(key) ?? undefined);
  }

  remove(key: string): Observable<void> {
    localStore.remove(key);
    return streamOf(undefined);
  }
}
