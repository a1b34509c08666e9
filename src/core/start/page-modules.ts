import type { EnvironmentInjector } from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';

/** Starts the screens of a page in the application that serves its elements too. */
export type StartModule = (injector: EnvironmentInjector) => Promise<void>;

/** The screens of the phone app and of frames, by the names under which their pages start them: a chunk each. */
const PAGE_MODULES: Readonly<Record<string, () => Promise<{ readonly start: StartModule }>>> = {
  starter: () => import('../../mobile/start'),
  ostrelCart: () => import('../../frames/cart/start'),
  ostrelContainers: () => import('../../frames/containers/start'),
  ostrelMultiStorePicker: () => import('../../frames/multi-store-picker/start'),
  ostrelStoreLocator: () => import('../../frames/store-locator/start'),
};

export async function startPageModule(name: string, injector: EnvironmentInjector): Promise<void> {
  const load = Object.hasOwn(PAGE_MODULES, name) ? PAGE_MODULES[name] : undefined;
  if (!load) throw new Error(`There are no screens named ${name}`);
  await (await loadPatiently(load)).start(injector);
}
