import { type EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { type ActionOperation, BaseActionsService } from '../actions/base-actions.service';
import { WidgetActionsService } from '../actions/widget-actions.service';
import { CustomerStore } from './customer-store';

/** What a script makes of a class: it may derive from it, and put members of its own in the place of ours. */
type Owner = Record<string, unknown>;

/** Whatever the owner has under the name of an action performs it. */
function lendActions(actions: BaseActionsService, owner: Owner): void {
  const lend = (name: string): void => {
    owner[name] ??= actions.operations.get(name);
    actions.registerAction(name, (params, widget) => (owner[name] as ActionOperation | undefined)?.(params, widget));
  };
  for (const { name } of actions.getAllActions()) lend(name);
  Object.assign(owner, {
    defineAction: (name: string, title: string, aliases: readonly string[] = []) => {
      actions.defineAction(name, title, aliases);
      lend(name);
    },
    getAllActions: () => actions.getAllActions(),
    performAction: actions.performAction.bind(actions),
    performActions: actions.performActions.bind(actions),
    registerAction: (name: string, operation: ActionOperation) => void (owner[name] = operation),
  });
}

/**
 * Scripts of the phone app's page, and of pages in frames, find these classes on the window. They are functions that fill
 * `this`, since older ones run them on an object that is there already.
 *
 * @param more further action services, by their name
 */
export function publishWindowClasses(
  injector: EnvironmentInjector,
  more: Readonly<Record<string, new () => BaseActionsService>> = {},
): void {
  const make = <T>(type: new () => T): T => runInInjectionContext(injector, () => new type());
  for (const [name, type] of Object.entries({ BaseActionsService, ...more })) {
    Object.assign(window, {
      [name]: function (this: Owner) {
        lendActions(make(type), this);
      },
    });
  }
  Object.assign(window, {
    WidgetActionsService: function (this: Owner, widgetName: string) {
      const actions = make(WidgetActionsService);
      actions.initializeForWidget(widgetName);
      lendActions(actions, this);
    },
    CustomerStore: function (this: Owner) {
      const store = make(CustomerStore);
      Object.assign(this, {
        getCustomer: () => store.getCustomer(),
        onCustomerChange: store.onCustomerChange.bind(store),
        reloadMerchantData: store.reloadMerchantData.bind(store),
      });
    },
  });
}
