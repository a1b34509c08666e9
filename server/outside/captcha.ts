/** Runs in the browser in place of the captcha service: a box to tick, which gives a token. */
interface ChallengeOptions {
  readonly callback?: (token: string) => void;
  readonly sitekey?: string;
}

const challenges = new Map<string, ChallengeOptions>();

const draw = (selector: string): void => {
  const label = document.createElement('label');
  label.style.cssText =
    'display:inline-flex;align-items:center;gap:12px;min-height:64px;padding:0 20px;border:1px solid #d4d4da;background:#fafafa;color:#222;font:14px system-ui,sans-serif;cursor:pointer';
  const box = document.createElement('input');
  box.type = 'checkbox';
  box.style.cssText = 'width:22px;height:22px';
  box.addEventListener('change', () => {
    box.disabled = true;
    challenges.get(selector)?.callback?.(`sample-token-${crypto.randomUUID()}`);
  });
  label.append(box, 'Verify you are human');
  document.querySelector(selector)?.replaceChildren(label);
};

Object.assign(window, {
  turnstile: {
    render(selector: string, options: ChallengeOptions): string {
      challenges.set(selector, options);
      draw(selector);
      return selector;
    },
    reset: draw,
    remove: (selector: string) => void challenges.delete(selector),
  },
});
