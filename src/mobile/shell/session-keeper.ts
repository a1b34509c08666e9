import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { alike } from '../../core/models/customer';
import { CordavaService } from '../native/cordava.service';

/** Has the phone remember who is signed in, or that nobody is, for when the app is closed. */
@Injectable({ providedIn: 'root' })
export class SessionKeeper {
  private readonly customers = inject(CustomerManager);
  private readonly phone = inject(CordavaService);
  private kept?: { readonly id: unknown };

  follow(): void {
    this.customers.follow(({ id }) => {
      if (this.kept && alike(id, this.kept.id)) return;
      this.kept = { id };
      this.phone.persistCookies();
    });
    // A phone may end an app in the background at any time.
    document.addEventListener('visibilitychange', () => {
      if (document.hidden) this.phone.persistCookies();
    });
  }
}
