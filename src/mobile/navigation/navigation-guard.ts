import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { ScreenHistory, States } from '../../screens';
import type { Identifier } from '../../shared/identifier';
import { CordavaService } from '../native/cordava.service';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { isPickerScreen } from './picker-screens';

/** Screens with long forms: there the page itself has to keep the field in view that somebody types into. */
const WITH_FORMS = ['profile', 'singleEvent'];
/** These screens say why nothing else can be shown. They open from anywhere, also where there is no store yet. */
const OUT_OF_USE = ['offline', 'systemDown'];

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
      if (OUT_OF_USE.includes(to)) return undefined;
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
      const isForm = WITH_FORMS.includes(to);
      if (isForm === WITH_FORMS.includes(from)) return;
      this.phone.disableKeyboardScroll(!isForm);
      this.phone.hideKeyboardAccessoryBar(false);
    });
  }
}
