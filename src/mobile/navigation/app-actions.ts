import { Injectable, inject } from '@angular/core';
import type { ProductRecord } from '../../core/models/product';
import { type Params, States } from '../../screens';
import { registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';

interface AppAction {
  readonly action: string;
  readonly params?: unknown;
}

/** What elements and the store's content ask the app to do, by name. */
@Injectable({ providedIn: 'root' })
export class AppActions {
  private readonly states = inject(States);

  /** Frames in the app show pages of others, who must not steer it. */
  serve(): void {
    registerRemote('App_performAction', ({ action, params }: AppAction, { source }: Sender) =>
      source === window
        ? this.perform(action, params)
        : Promise.reject({ description: `Only the app itself may ask for ${action}` }),
    );
  }

  private perform(action: string, params: unknown): void {
    if (action === 'openProduct') this.states.go('core.product', { product: params as ProductRecord });
    if (action === 'goToState') {
      const { state, state_params } = params as { readonly state: string; readonly state_params?: Params };
      this.states.go(state, state_params);
    }
  }
}
