/*
 * Decides what a press on Back undoes, in a fixed order: the top dialog, the open drawer, the last
 * screen, and finally the app itself, after a question. One call of follow attaches the listener;
 * a second call would add another one, and a single press would then be handled twice.
 */
import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { MessageService } from '../../kit/messages/message.service';
import { ScreenHistory, SideMenu, States } from '../../screens';
import { nativeBridge } from '../../shared/native-bridge';
import { OfflineService } from '../shell/offline.service';

/** The phone's Back button: it belongs to what lies on top, and at home it leaves the app. */
@Injectable({ providedIn: 'root' })
export class BackButton {
  private readonly dialogs = inject(DialogOpener);
  private readonly history = inject(ScreenHistory);
  private readonly menu = inject(SideMenu);
  private readonly messages = inject(MessageService);
  private readonly offline = inject(OfflineService);
  private readonly states = inject(States);
  /**
   * True while the exit question is open, so further presses do not stack a second one.
   */
  private isAsking = false;

  follow(): void {
    document.addEventListener('backbutton', () => this.press());
  }

  private press(): void {
    if (this.dialogs.closeTop()) return;
    // Both names count as home. Being offline has the same effect on any screen: Back asks to exit
    // and does not step through the history.
    const isHome = ['core', 'core.views'].includes(this.states.current().name);
    if (this.menu.isOpen()) this.menu.toggle(false);
    else if (isHome || !this.offline.isOnline()) void this.askToExit();
    // Before a store has been picked there is no home.
    else if (!this.history.back() && !this.states.go('core.views')) void this.askToExit();
  }

  private async askToExit(): Promise<void> {
    if (this.isAsking) return;
    this.isAsking = true;
    const isSure = await this.messages.Confirm('Are you sure you want to exit the app?');
    this.isAsking = false;
    if (isSure === true) nativeBridge()?.exitApp?.();
  }
}
