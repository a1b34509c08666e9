import type { BrowserContext, Frame } from 'playwright/test';

interface Loss {
  readonly control: string;
  /** The control is there, and may only be switched off until an answer has come. */
  readonly isWaiting: boolean;
  readonly since: number;
}

type Watched = Window & { lostFocus?: () => Loss | undefined; reportLostFocus?: (loss: Loss) => void };

/** Long enough for a machine that is busy with all other journeys. */
const PATIENCE_MS = 10_000;
const PAUSE_MS = 100;
const ANSWER_MS = 2_000;

/** Runs in each document, before its own scripts. */
function watch(): void {
  const here = window as Watched;
  let lost: { control: Element; dialog: Element | null; name: string; since: number } | undefined;

  /** Dialogs that opened by themselves, while nothing had the focus: without them one is back where one was. */
  const selfOpened = new WeakSet<Element>();

  /**
   * Whether a script of the page lies below the listener that asks. Without one it was the browser, for the shopper, or
   * the journey.
   */
  const isByScript = (): boolean => {
    const { stack = '' } = new Error();
    return stack.trim().split('\n').length > 3 && !stack.includes('UtilityScript');
  };
  const isShown = (element: Element): boolean => element.isConnected && element.checkVisibility();
  const isOff = (element: Element): boolean => element.matches(':disabled') || element.closest('[inert]') !== null;
  /** What else stands on a merchant's page is his. */
  const isOurs = (element: Element | null): boolean =>
    element !== null &&
    (/^qz-/.test(element.localName) || element.matches('[class*=ostrel-]') || isOurs(element.parentElement));

  const nameOf = (control: HTMLElement): string => {
    const words = control.ariaLabel || control.textContent.trim().replace(/\s+/g, ' ') || control.outerHTML;
    const parts: string[] = [];
    for (let part = control.parentElement; part; part = part.parentElement) parts.unshift(part.localName);
    return `“${words.slice(0, 60)}” of ${parts.filter((part) => part.startsWith('qz-')).at(-1) ?? 'the page'}`;
  };

  here.lostFocus = () => {
    if (!lost || (lost.dialog && selfOpened.has(lost.dialog) && !isShown(lost.dialog))) return;
    const isWaiting = isShown(lost.control) && isOff(lost.control);
    return { control: lost.name, isWaiting, since: lost.since };
  };
  /** An old library may write lists as texts, which the journey could not read. */
  const report = (loss: Loss): void => {
    const lists = Array.prototype as { toJSON?: unknown };
    const { toJSON } = lists;
    delete lists.toJSON;
    here.reportLostFocus!(loss);
    if (toJSON) lists.toJSON = toJSON;
  };
  /** The shopper does the next thing, and nothing has the focus. */
  const goOn = ({ isTrusted }: Event): void => {
    const loss = isTrusted && here.lostFocus!();
    if (loss) report(loss);
    lost = undefined;
  };
  // Another frame has it now.
  addEventListener('blur', ({ target }) => void (target === window && (lost = undefined)));
  addEventListener('mousedown', goOn, true);
  addEventListener('keydown', goOn, true);
  addEventListener(
    'focusin',
    (event) => {
      const dialog = (event.target as Element).closest('[role=dialog]');
      const isFirst = !event.relatedTarget && (!lost || (lost.dialog && selfOpened.has(lost.dialog)));
      if (dialog && isFirst) selfOpened.add(dialog);
      if (isByScript()) lost = undefined;
      else goOn(event);
    },
    true,
  );
  addEventListener(
    'focusout',
    ({ target, relatedTarget }) => {
      const control = target as HTMLElement;
      if (relatedTarget || !isOurs(control)) return;
      // A click on plain words takes the focus away, and so does Tab behind the last control.
      if (!isByScript() && isShown(control) && !isOff(control)) return;
      const dialog = control.closest('[role=dialog]');
      const loss = { control, dialog, name: nameOf(control), since: Date.now() };
      // The page may still be drawing what comes next, and another frame may have got the focus.
      requestAnimationFrame(() =>
        setTimeout(() => {
          if (document.activeElement === document.body && document.hasFocus()) lost = loss;
        }),
      );
    },
    true,
  );
}

/** Asks a document that may be gone by now. One that is just being left never answers. */
const lossIn = (frame: Frame): Promise<Loss | undefined> =>
  Promise.race([
    frame.evaluate(() => (window as Watched).lostFocus?.()).catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(resolve, ANSWER_MS)),
  ]);

/**
 * Notes each control of ours that takes the focus along when it goes: whoever works by key would start over at the top of
 * the page. A script of the page has to pass the focus on before the shopper does the next thing, or the journey ends.
 *
 * @returns gives what was noted, once the pages have had the time to pass on what went last
 */
export async function watchFocus(context: BrowserContext): Promise<() => Promise<readonly string[]>> {
  const losses: string[] = [];
  let underWay = 0;
  let lastAnswer = 0;
  const answered = () => {
    underWay--;
    lastAnswer = Date.now();
  };
  context.on('request', () => underWay++);
  context.on('requestfinished', answered);
  context.on('requestfailed', answered);
  await context.exposeBinding('reportLostFocus', (_, loss: Loss) => {
    // Nobody has to wait for an answer with his hands in his lap.
    if (!loss.isWaiting || (!underWay && lastAnswer < loss.since)) losses.push(loss.control);
  });
  await context.addInitScript(watch);

  return async () => {
    const frames = () => context.pages().flatMap((page) => page.frames());
    for (const end = Date.now() + PATIENCE_MS; ;) {
      const pending = (await Promise.all(frames().map(lossIn))).filter((loss) => loss !== undefined);
      if (!pending.length || Date.now() > end) return [...losses, ...pending.map(({ control }) => control)];
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
  };
}
