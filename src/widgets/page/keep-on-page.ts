/** A page that takes its body apart mostly puts it back itself. */
const PAUSE = 100;
/** What is taken out again within this time is not wanted; each further attempt waits twice as long. */
const PROBATION = 5000;

/**
 * Puts the element at the end of the page and keeps it there. Pages clear away what they did not put into their body, and
 * some write their markup anew: then a copy stands there that does nothing when it is clicked.
 */
export function keepOnPage(element: HTMLElement): void {
  let timer: number | undefined;
  let pause = PAUSE;
  let replacedAt = 0;
  const observer = new MutationObserver(look);
  const copy = () => document.getElementById(element.id);

  function place(): void {
    timer = undefined;
    const present = copy();
    if (!present) document.body.append(element);
    else if (present !== element) present.replaceWith(element);
    look();
  }

  function replace(): void {
    replacedAt = Date.now();
    place();
  }

  /** Only the body itself and its children are watched: whatever else changes on the page costs nothing. */
  function look(): void {
    observer.disconnect();
    for (const watched of [document.documentElement, document.body]) observer.observe(watched, { childList: true });
    if (element.isConnected || timer) return;
    const isWanted = Date.now() - replacedAt > PROBATION;
    pause = isWanted ? PAUSE : pause * 2;
    // Nobody should get to click the copy.
    if (isWanted && copy()) replace();
    else timer = window.setTimeout(replace, pause);
  }

  place();
}
