import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { ScreenHistory, States } from '../../screens';
import type { Identifier } from '../../shared/identifier';
import { CordavaService } from '../native/cordava.service';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { rowOf } from './app-screen';
import { isPickerScreen } from './picker-screens';

/** What holds for every change of screen. Whether one has to sign in first is the session's business. */
@Injectable({ providedIn: 'root' })
export class NavigationGuard {
  private readonly dialogs = inject(DialogOpener);
  private readonly history = inject(ScreenHistory);
  private readonly phone = inject(CordavaService);
  private readonly states = inject(States);
  private readonly stores = inject(MultiStoreAppService);

  follow(): void {
    this.states.guard(({ from, to, params }) => {
      // Elements know the shop as the frame that home lies in.
      if (to === 'core') return { name: 'core.views' };
      if (isPickerScreen(to)) {
        const isInside = isPickerScreen(from) && to !== 'multistore';
        return isInside || to === 'multistore.main' ? undefined : { name: 'multistore.main' };
      }
      // Also where there is no store yet.
      if (rowOf(this.states, to).role === 'outage') return undefined;
      if (this.stores.needsStore()) return false;
      // A message or a menu may lead there without saying what is to be paid.
      if (to === 'paymentForm' && params['merchantId'] == null) return { name: 'checkout' };
      // An order is done. Whatever comes next begins at home.
      return from === 'confirmation' && to !== 'core.views' ? { name: 'core.views', renew: 'all' } : undefined;
    });
    this.states.onTransition(({ from, to, params }) => {
      if ([from, to].includes('paymentForm')) this.stores.followSeller(params['merchantId'] as Identifier | undefined);
      // Dialogs belong to the screen that opened them.
      this.dialogs.closeAll();
      if (from === 'confirmation') this.history.startWithNext();
      const [hadForm = false, hasForm = false] = [from, to].map((name) => rowOf(this.states, name).hasLongForm);
      if (hasForm === hadForm) return;
      this.phone.disableKeyboardScroll(!hasForm);
      this.phone.hideKeyboardAccessoryBar(false);
    });
  }
}
