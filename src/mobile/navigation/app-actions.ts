import { Injectable, inject } from '@angular/core';
import type { ProductRecord } from '../../core/models/product';
import { BaseActionsService } from '../../kit/actions/base-actions.service';
import { type Params, States } from '../../screens';
import { registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';

interface AppAction {
  readonly action: string;
  readonly params?: object;
}

/** What elements and the store's content ask the app to do, by name. */
@Injectable({ providedIn: 'root' })
export class AppActions extends BaseActionsService {
  private readonly states = inject(States);

  constructor() {
    super();
    this.registerAction('openProduct', (product: ProductRecord) => {
      this.states.go('core.product', { product });
    });
    this.registerAction('goToState', (target: { readonly state: string; readonly state_params?: Params }) => {
      this.states.go(target.state, target.state_params);
    });
  }

  /** Frames in the app show pages of others, who must not steer it. */
  serve(): void {
    const perform = ({ action, params }: AppAction, { source }: Sender) =>
      source === window
        ? this.performAction(action, params, 'App')
        : Promise.reject({ description: `Only the app itself may ask for ${action}` });
    registerRemote('App_performAction', perform);
  }
}
