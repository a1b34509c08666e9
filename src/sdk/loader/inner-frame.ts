import { buildVersion } from '../../shared/build-version';
import { lineIsBack, tryLineWith } from '../../shared/line';
import { NO_ANSWER } from '../../shared/request';
import { Iframe } from '../messaging/frames';
import { remoteFunctions } from '../messaging';
import { failCalls, holdCalls, loseCalls } from '../messaging/held-calls';
import { sdkNamespace } from '../namespace';
import { error_log } from '../utilities/values';

const WIDGET_IFRAME_ID = 'ostrel-widget-iframe';
const WIDGET_IFRAME_SRC = `widget_iframe.html?v=${buildVersion}`;

/** Between the moment when the inner frame's document is there and the one when nobody waits for it any more. */
const PATIENCE = 3000;
/** A line that went silent brings no document, and no error page of the browser either. */
const LONGEST_DOCUMENT = 40_000;
const LONGEST_ANSWER = 10_000;

/** A page that takes its body apart mostly puts it back itself. */
const PAUSE = 100;
/** What is taken out again within this time is not wanted; each further attempt waits twice as long. */
const PROBATION = 5000;

/** A frame that is blocked, or whose host is down, would leave everybody waiting without a word. It may still come. */
function failWaiting(): void {
  const { heldCalls, hostName } = sdkNamespace();
  if (heldCalls?.state !== 'waiting') return;
  const reasons = `Does this page allow it, and does the list "ostrel-embedding-sites" there name ${window.location.origin}?`;
  error_log(`The frame of ${hostName} did not start, so nothing can be bought here. ${reasons}`);
  failCalls();
}

/** Ends when the frame's document has had its time to start. */
const started = (frame: HTMLIFrameElement): Promise<void> =>
  new Promise((resolve) => {
    const timer = setTimeout(resolve, LONGEST_DOCUMENT);
    const onLoad = () => {
      clearTimeout(timer);
      setTimeout(resolve, PATIENCE);
    };
    frame.addEventListener('load', onLoad, { once: true });
  });

/**
 * Adds the hidden frame that talks to the server, and keeps it on the page: frameworks rebuild the body, or clear away
 * what they did not put there, and the shopper would go on buying from nobody.
 */
export function keepInnerFrame(): void {
  const namespace = sdkNamespace();
  const inner = (namespace.iframe = Iframe(WIDGET_IFRAME_ID));
  inner.inject(document.body, `${namespace.hostName}/${WIDGET_IFRAME_SRC}`);

  // On a phone without a line the browser shows a page of its own in it, which also loads.
  tryLineWith(async () => {
    if (holdCalls().state === 'open') {
      return remoteFunctions().call('SDK_doJSON', { method: 'GET', url: 'check.json', patience: LONGEST_ANSWER });
    }
    const frame = inner.frame!;
    // Not by its address, which would make a step in the browser's history.
    frame.contentWindow?.location.replace(frame.src);
    await started(frame);
    if (holdCalls().state !== 'open') throw NO_ANSWER;
    return undefined;
  });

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
      void started(frame).then(() => {
        if (view !== known || holdCalls().state === 'open') return;
        failWaiting();
        void lineIsBack();
      });
    } else {
      pause = Date.now() - putBackAt < PROBATION ? pause * 2 : PAUSE;
      timer = window.setTimeout(putBack, pause);
    }
  }

  look();
}
