import { Injectable } from '@angular/core';
import { liveMembers } from '../../core/state/live-members';

/** The order that the customer chose. The phone app's pages have no address that could keep it. */
@Injectable({ providedIn: 'root' })
export class ProductFilterStateService {
  declare order: string | undefined;

  constructor() {
    liveMembers(this, { order: undefined });
  }
}
