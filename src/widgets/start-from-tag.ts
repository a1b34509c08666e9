import { error_log, getOurServer, scriptData, sdkNamespace } from '../sdk';
import { loadPatiently } from '../shared/load-patiently';
import { settings } from '../shared/settings';
import { Site } from './deployers/site';
import { areElementsAsked, loadElements } from './page/elements';
import { fetchConfiguration } from './providers/web-configuration';

/** A page that took the inner frame out gets the next one going, and has its shop already. */
let shop: Promise<unknown> | undefined;

async function putOnPage(webId: string): Promise<void> {
  await loadPatiently(loadElements);
  await new Site({ webId }).deploy();
}

async function start(webId: string): Promise<void> {
  let isSaid = false;
  await loadPatiently(
    () => fetchConfiguration(webId),
    () => {
      if (!isSaid)
        error_log(`The configuration ${webId} (data-web-id) of the shop did not come. It will be asked for again.`);
      isSaid = true;
    },
  );
  // The elements begin to ask the server once the page is ready, and the cart then needs to know whose it is.
  const store = window.qzRawGlobalConfig?.merchant_configs?.[0]?.merchant;
  (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId ??= store?.id;
  shop ??= putOnPage(webId);
  await sdkNamespace().init!({ api_key: settings.defaultApiKey }, undefined, shop);
}

/** By then, a page that starts the shop by scripts of its own has begun. */
const OWN_START_MS = 5000;

function warnOfMissingId(): void {
  if (areElementsAsked() || !document.body.innerHTML.includes('<qz-elements.')) return;
  error_log('The shop has not started: its script element on this page has no data-web-id.');
}

/**
 * One script element is all that a page needs: `<script src="…/ostrel-widget-bundle.min.js" data-web-id="3101">`. A page
 * with a start of its own keeps that.
 */
export function startFromTag(): void {
  const { webId } = scriptData();
  if (window.ostrelWidgetInit) return;
  if (!webId) return void setTimeout(warnOfMissingId, OWN_START_MS);
  const namespace = sdkNamespace();
  namespace.hostName ??= getOurServer();
  // The elements are the largest part, so they come while the page is still being read.
  loadElements().catch(() => undefined);
  // A page whose inner frame did not start gets no answer at all.
  namespace.isShopComing = () => namespace.heldCalls?.state !== 'missing';
  // A page that takes the inner frame out meanwhile goes on with the next one.
  let starting: Promise<void> | undefined;
  window.ostrelWidgetInit = () => {
    starting ??= start(webId)
      .catch((failure: unknown) => {
        namespace.isShopComing = undefined;
        error_log('The shop could not be started:', failure);
      })
      .finally(() => (starting = undefined));
  };
}
