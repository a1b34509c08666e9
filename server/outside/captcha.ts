/**
 * Stands in for the captcha service: a box to tick gives a token. Runs in the browser, in pages of the sample store.
 */
interface ChallengeOptions {
  readonly callback?: (token: string) => void;
  readonly 'error-callback'?: (code: string) => void;
  readonly sitekey?: string;
}

/**
 * Keyed by selector, so a second render into the same place replaces the first one's options for
 * later resets.
 */
const challenges = new Map<string, () => void>();

const draw = (selector: string, options: ChallengeOptions): void => {
  const place = document.querySelector(selector);
  if (!place) return;
  // A missing value that was turned into a string on its way arrives as the text "undefined", so
  // that counts as no key too.
  if (!options.sitekey || options.sitekey === 'undefined') {
    options['error-callback']?.('400020');
    return;
  }
  const label = document.createElement('label');
  label.style.cssText =
    'display:flex;align-items:center;gap:12px;width:100%;max-width:300px;min-height:64px;padding:0 16px;border:1px solid #8a8a94;border-radius:8px;background:#fff;color:#1d1d24;cursor:pointer';
  const box = document.createElement('input');
  box.type = 'checkbox';
  box.style.cssText = 'width:24px;height:24px';
  box.addEventListener('change', () => {
    if (!box.checked) return;
    // One tick gives one token. The locked box can't fire again, and the next token needs a reset,
    // which draws a fresh box.
    box.disabled = true;
    options.callback?.(`sample-captcha-${crypto.getRandomValues(new Uint32Array(1))[0]}`);
  });
  label.append(box, 'I am a person');
  // Replacing what was there keeps a reset from leaving two boxes.
  place.replaceChildren(label);
};

const turnstile = {
  render(selector: string, options: ChallengeOptions): string {
    const redraw = (): void => draw(selector, options);
    challenges.set(selector, redraw);
    redraw();
    // The selector doubles as the handle that reset and remove look up.
    return selector;
  },
  reset(selector: string): void {
    challenges.get(selector)?.();
  },
  remove(selector: string): void {
    challenges.delete(selector);
  },
};

Object.assign(window, { turnstile });

export {};
