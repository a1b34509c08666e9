import type { Injector } from '@angular/core';
import { jsonText } from '../../shared/plain-data';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { CustomerManager } from '../customer/customer-manager';
import { lastSignOut } from '../customer/shopper-mark';
import { alike } from '../models/customer';
import { TypedForms } from './typed-forms';

/** What was typed on this page, also before it was loaded anew, for the same person at the same place and no other one. */
export function typedFormsOf(injector: Injector): TypedForms {
  const [customers, config] = [injector.get(CustomerManager), injector.get(ConfigManagerService)];
  const forms = new TypedForms(() => {
    const { id, isReady, merchant } = customers.getCustomer();
    const place = [config.actualEntityStr, window.location.href];
    return isReady ? jsonText([id, merchant?.id, lastSignOut(), ...place]) : undefined;
  });
  forms.restore();
  let shopper = customers.getCustomer().id;
  customers.follow(({ id }) => {
    if (shopper != null && !alike(id, shopper)) forms.forget();
    shopper = id;
  });
  return forms;
}
