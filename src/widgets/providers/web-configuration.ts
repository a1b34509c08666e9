import { remoteFunctions, sdkNamespace } from '../../sdk';
import type { GlobalConfig, RawGlobalConfig } from '../../shared/global-config';
import type { Identifier } from '../../shared/identifier';
import { knowStore } from '../../shared/know-store';
import { plainData } from '../../shared/plain-data';
import { loadElements } from '../page/elements';

async function fetchRaw(webId: Identifier): Promise<void> {
  const raw = await sdkNamespace().utils!.resource_storage!.fetchWebConfig!(webId);
  if (!raw) throw new Error(`The configuration ${webId} of the shop could not be loaded`);
  window.qzRawGlobalConfig = raw as RawGlobalConfig;
  // The component build reads it by itself when it comes later.
  const { configManager, isReady } = sdkNamespace();
  configManager?.fromRaw(window.qzRawGlobalConfig);
  // A page that was ready before it knew its store has not asked yet who is signed in.
  if (configManager && isReady) void window.ostrelElements?.customerManager.init();
}

let fetching: Promise<void> | undefined;

/**
 * Brings the page's configuration, which all providers share: read anew, it would lose what they have written into it.
 * After a failure, the next one who needs it asks again.
 */
export function fetchConfiguration(webId: Identifier): Promise<void> {
  if (window.qzRawGlobalConfig) return Promise.resolve();
  fetching ??= fetchRaw(webId).finally(() => (fetching = undefined));
  return fetching;
}

/** The configuration as elements and widgets read it. */
export async function webConfiguration(webId: Identifier): Promise<GlobalConfig> {
  await Promise.all([fetchConfiguration(webId), loadElements()]);
  if (!window.qzGlobalConfig?.merchantId) window.ostrelWidget!.configManager!.fromRaw(window.qzRawGlobalConfig);
  return window.qzGlobalConfig!;
}

/** For a page that names only a store: nobody is asked for its customer and his cart before that is known. */
export async function startWithStore(id: Identifier | undefined): Promise<void> {
  const { customerManager } = await loadElements();
  if (id == null || window.qzGlobalConfig?.actualEntity) return;
  knowStore(id);
  void customerManager.init();
}

export interface ConfigRequest {
  readonly action_name: string;
}

/** For the frames of the page, which have no configuration of their own. */
export const configurationFor = ({ action_name }: ConfigRequest): GlobalConfig | undefined =>
  action_name === 'getConfig' ? plainData(window.qzGlobalConfig) : undefined;

let isServed = false;

/** One answer for each call, however many providers the page has. */
export function serveConfiguration(answer: typeof configurationFor): void {
  if (isServed) return;
  isServed = true;
  remoteFunctions().register('Config_dispatchAction', answer, true);
}
