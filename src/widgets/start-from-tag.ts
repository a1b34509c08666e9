import { error_log, getOurServer, scriptData, sdkNamespace } from '../sdk';
import { settings } from '../shared/settings';
import { Site } from './deployers/site';
import { loadElements } from './page/elements';
import { fetchConfiguration } from './providers/web-configuration';

const PAUSE = 3000;
const LONGEST_PAUSE = 60_000;

let isDeployed = false;

/** The elements of the page begin to ask the server once it is ready, and then need to know their store. */
async function start(webId: string, pause = PAUSE): Promise<void> {
  try {
    await fetchConfiguration(webId);
  } catch (failure) {
    // The line may come back while the shopper reads.
    if (pause === PAUSE) error_log('The shop will be tried again:', failure);
    setTimeout(() => void start(webId, Math.min(pause * 2, LONGEST_PAUSE)), pause);
    return;
  }
  const store = window.qzRawGlobalConfig?.merchant_configs?.[0]?.merchant;
  // The cart waits to hear whose it is.
  (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId ??= store?.id;
  await sdkNamespace().init!({ api_key: settings.defaultApiKey });
  if (isDeployed) return;
  isDeployed = true;
  isDeployed = await new Site({ webId }).deploy();
}

/**
 * One script element is all that a page needs: `<script src="…/ostrel-widget-bundle.min.js" data-web-id="3101">`. A page
 * with a start of its own keeps that.
 */
export function startFromTag(): void {
  const { webId } = scriptData();
  if (!webId || window.ostrelWidgetInit) return;
  sdkNamespace().hostName ??= getOurServer();
  // The elements are the largest part, so they come while the page is still being read.
  loadElements().catch(() => undefined);
  window.ostrelWidgetInit = () => void start(webId);
}
