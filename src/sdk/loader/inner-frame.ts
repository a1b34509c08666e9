import { buildVersion } from '../../shared/build-version';
import { Iframe } from '../messaging/frames';
import { failCalls, loseCalls } from '../messaging/held-calls';
import { sdkNamespace } from '../namespace';
import { error_log } from '../utilities/values';

const WIDGET_IFRAME_ID = 'ostrel-widget-iframe';
const WIDGET_IFRAME_SRC = `widget_iframe.html?v=${buildVersion}`;

/** Between the moment when the inner frame's document is there and the one when it is given up. */
const PATIENCE = 3000;

/** A page that takes its body apart mostly puts it back itself. */
const PAUSE = 100;
/** What is taken out again within this time is not wanted; each further attempt waits twice as long. */
const PROBATION = 5000;

/** A frame that is blocked, or whose host is down, would leave everybody waiting without a word. */
function giveUp(): void {
  const { heldCalls, hostName } = sdkNamespace();
  if (heldCalls?.state !== 'waiting') return;
  const reasons = `Does this page allow it, and does the list "ostrel-embedding-sites" there name ${window.location.origin}?`;
  error_log(`The frame of ${hostName} did not start, so nothing can be bought here. ${reasons}`);
  failCalls();
}

/**
 * Adds the hidden frame that talks to the server, and keeps it on the page: frameworks rebuild the body, or clear away
 * what they did not put there, and the shopper would go on buying from nobody.
 */
export function keepInnerFrame(): void {
  const namespace = sdkNamespace();
  const inner = (namespace.iframe = Iframe(WIDGET_IFRAME_ID));
  inner.inject(document.body, `${namespace.hostName}/${WIDGET_IFRAME_SRC}`);

  let known: Window | null | undefined;
  let timer: number | undefined;
  let pause = PAUSE;
  let putBackAt = 0;

  function putBack(): void {
    putBackAt = Date.now();
    if (!inner.frame!.isConnected) (document.body ?? document.documentElement).append(inner.container!);
    look();
  }

  const observer = new MutationObserver(look);

  function look(): void {
    inner.follow();
    const frame = inner.frame!;
    const view = frame.contentWindow;
    observer.disconnect();
    // Only what stands around the frame is watched: whatever else changes on the page costs nothing.
    for (let node = view ? frame.parentNode : document.body; node; node = node.parentNode) {
      observer.observe(node, { childList: true });
    }
    if (view === known) return;
    if (known !== undefined) loseCalls();
    known = view;
    clearTimeout(timer);
    if (view) {
      frame.addEventListener('load', () => (timer = window.setTimeout(giveUp, PATIENCE)), { once: true });
    } else {
      pause = Date.now() - putBackAt < PROBATION ? pause * 2 : PAUSE;
      timer = window.setTimeout(putBack, pause);
    }
  }

  look();
}
