import { Injectable, inject } from '@angular/core';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { SideMenu, States } from '../../screens';
import type { ActionRequest } from '../../shared/action-chain';
import { Logger } from '../../shared/logger';
import { AppActionsService } from '../navigation/app-actions.service';
import { isPickerScreen } from '../navigation/picker-screens';

export interface OutsideAction {
  /** An action of the app's list, by its own name. */
  readonly action: string;
  readonly params?: object;
}

interface ActionParams {
  readonly merchant_id?: Identifier | null;
  /** Actions that are done one after the other. */
  readonly actions?: readonly ActionRequest[] | null;
}

/** The store at which it is to happen, where the action says so. */
function storeIn(params: ActionParams | null | undefined): Identifier | undefined {
  const parts = Array.isArray(params?.actions) ? (params.actions as readonly ActionRequest[]) : [];
  return params?.merchant_id ?? parts.map((part) => storeIn(part.params)).find((id) => id !== undefined);
}

/** The one way by which something outside the app opens a screen of it, such as a tapped push message. */
@Injectable({ providedIn: 'root' })
export class OutsideActions {
  private readonly actions = inject(AppActionsService);
  private readonly menu = inject(SideMenu);
  private readonly states = inject(States);
  private isOpen = false;
  private waiting?: OutsideAction;

  /**
   * While a store is being opened, its first screen would cover what the action shows: the last one waits for it. Who
   * still has to pick a store has picked the one that the action names.
   */
  openFromOutside(action: OutsideAction): void {
    const picks = isPickerScreen(this.states.current().name) && storeIn(action.params) !== undefined;
    if (!this.isOpen && !picks) {
      this.waiting = action;
      return;
    }
    // It may lead to the screen that lies under the menu.
    this.menu.toggle(false);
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
    this.openWaiting();
  }

  /** Tries again what came before the app could do it. */
  openWaiting(): void {
    const { waiting } = this;
    this.waiting = undefined;
    if (waiting) this.openFromOutside(waiting);
  }

  /** The customer wants to go to this store: what was to happen at another one no longer leads him there. */
  followChoice(storeId: Identifier): void {
    const named = storeIn(this.waiting?.params);
    if (named !== undefined && !sameId(named, storeId)) this.waiting = undefined;
  }
}
