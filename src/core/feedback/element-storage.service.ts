import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { localStore } from '../../shared/storage';

/**
 * Small texts that outlive the visit, kept by this window. The operation itself happens at the call, whether or not
 * anyone follows the stream.
 */
@Injectable({ providedIn: 'root' })
export class ElementStorageService {
  store(key: string, value: string | number): Observable<void> {
    localStore.set(key, String(value));
    return of(undefined);
  }

  fetch(key: string): Observable<string | undefined> {
    return of(localStore.get(key) ?? undefined);
  }

  remove(key: string): Observable<void> {
    localStore.remove(key);
    return of(undefined);
  }
}
