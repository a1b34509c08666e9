import { Injectable, inject } from '@angular/core';
import { States } from '../../screens';
import { Logger } from '../../shared/logger';
import { AppActionsService } from '../navigation/app-actions.service';

export interface OutsideAction {
  /** An action of the app's list, by its own name. */
  readonly action: string;
  readonly params?: object;
}

/** The one way by which something outside the app opens a screen of it, such as a tapped push message. */
@Injectable({ providedIn: 'root' })
export class OutsideActions {
  private readonly actions = inject(AppActionsService);
  private readonly states = inject(States);
  private isOpen = false;
  private waiting?: OutsideAction;

  /** While a store is being opened, its first screen would cover what the action shows: the last one waits for it. */
  openFromOutside(action: OutsideAction): void {
    if (!this.isOpen) {
      this.waiting = action;
      return;
    }
    // From there every way leads home first, and would end there.
    if (this.states.current().name === 'confirmation') this.states.go('core.views');
    this.actions
      .performAction(action.action, action.params)
      .catch((failure: unknown) => Logger.error(`${action.action} could not be done`, failure));
  }

  hold(): void {
    this.isOpen = false;
  }

  release(): void {
    this.isOpen = true;
    const { waiting } = this;
    this.waiting = undefined;
    if (waiting) this.openFromOutside(waiting);
  }
}
