/** What the stand-in libraries of all processors share: fields in frames, and the bank's question. */
import type { TokenAnswer } from './card-tokens';

export type FieldKind = 'number' | 'expirationDate' | 'cvv';

export interface FieldState {
  readonly isValid: boolean;
  readonly isPotentiallyValid: boolean;
  readonly isEmpty: boolean;
}

interface FieldMessage extends FieldState {
  readonly form: string;
  readonly kind: FieldKind;
  readonly event: 'ready' | 'change' | 'focus' | 'blur';
}

export type TokenResult = TokenAnswer & { readonly isRefused?: boolean };

/**
 * The browser sets currentScript only while a classic script first runs, so it is read here and
 * not inside a function. Elsewhere the page's own address serves.
 */
const script = (document.currentScript as HTMLScriptElement | null)?.src ?? location.href;

/** The processor's host. Another name for this machine is another origin for the browser. */
const processorAddress = (path: string): string => {
  const address = new URL(`/outside/${path}`, script);
  const other: Readonly<Record<string, string>> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' };
  address.hostname = other[address.hostname] ?? address.hostname;
  return address.href;
};

export const askProcessor = async <Answer>(path: string, body: object): Promise<Answer> => {
  const headers = { 'content-type': 'application/json' };
  // JSON sent to another origin makes the browser ask with an OPTIONS request first, which
  // processorRoutes answers.
  const response = await fetch(processorAddress(path), { method: 'POST', headers, body: JSON.stringify(body) });
  return (await response.json()) as Answer;
};

const button = (text: string, act: () => void): HTMLButtonElement => {
  const element = document.createElement('button');
  element.type = 'button';
  element.textContent = text;
  element.style.cssText = 'min-height:44px;margin:16px 12px 0 0;padding:0 20px;font:16px system-ui';
  element.addEventListener('click', act);
  return element;
};

/** A page of somebody else above all that the store shows. Closing it means no. */
export const ask = (title: string, text: string, yes: string, no: string): Promise<boolean> =>
  new Promise((decide) => {
    const page = document.createElement('dialog');
    page.setAttribute('aria-label', title);
    page.style.cssText =
      'box-sizing:border-box;width:min(400px,calc(100vw - 32px));padding:24px;border:0;border-radius:12px;color:#1d1d24;background:#fff;font:16px/1.5 system-ui';
    const heading = document.createElement('h2');
    heading.textContent = title;
    heading.style.cssText = 'margin:0 0 8px;font:600 20px system-ui';
    // Makes a click handler that closes the dialog with this answer as its returnValue.
    const close = (answer: string) => () => page.close(answer);
    page.append(heading, text, document.createElement('br'), button(yes, close('yes')), button(no, close('no')));
    // Both buttons and the Escape key end here, so the promise is settled in one place. Escape
    // sets no returnValue, which counts as a no.
    page.addEventListener('close', () => {
      page.remove();
      decide(page.returnValue === 'yes');
    });
    // What the store's own dialogs do with keys and clicks is no business of this page.
    for (const type of ['keydown', 'click', 'focusin']) page.addEventListener(type, (event) => event.stopPropagation());
    document.body.append(page);
    // A dialog must be in the document before it can be shown as a modal.
    page.showModal();
  });

/** With what some libraries mark the place of the field that has the focus. */
const FOCUSED: Readonly<Record<string, string>> = {
  braintree: 'braintree-hosted-fields-focused',
  stripe: 'StripeElement--focus',
};

let forms = 0;

/** The fields of one card form. */
export class CardFrames {
  /**
   * The last message of each field, by kind. Fields of one form therefore need different kinds, or
   * the count that settles ready is not reached.
   */
  readonly states = new Map<FieldKind, FieldState>();
  readonly ready: Promise<void>;
  /**
   * Tells this form's messages from those of other forms; the counter alone would start again on
   * each page.
   */
  readonly #form = `form-${++forms}-${Math.random().toString(36).slice(2)}`;
  readonly #frames = new Map<FieldKind, HTMLIFrameElement>();
  #stop: () => void = () => undefined;

  constructor(
    private readonly gateway: string,
    fields: readonly { readonly kind: FieldKind; readonly place: Element; readonly placeholder?: string }[],
    private readonly changed: (kind: FieldKind, state: FieldState) => void = () => undefined,
    private readonly focused: (kind: FieldKind, hasFocus: boolean) => void = (kind, hasFocus) =>
      this.#frames.get(kind)?.parentElement?.classList.toggle(FOCUSED[gateway]!, hasFocus),
  ) {
    // The function given to a promise runs at once, so the listener is in place before the frames
    // below are mounted and can report.
    this.ready = new Promise((done) => {
      const listen = ({ data, source }: MessageEvent<FieldMessage>): void => {
        const frame = this.#frames.get(data?.kind);
        // Other scripts and frames may post messages to this window as well. Only one with this
        // form's id, sent by the very frame of its kind, is accepted.
        if (data?.form !== this.#form || source !== frame?.contentWindow) return;
        this.states.set(data.kind, data);
        if (data.event === 'ready' && this.states.size === fields.length) done();
        if (data.event === 'change') this.changed(data.kind, data);
        if (data.event === 'focus' || data.event === 'blur') this.focused(data.kind, data.event === 'focus');
      };
      window.addEventListener('message', listen);
      this.#stop = () => window.removeEventListener('message', listen);
    });
    for (const field of fields) this.#mount(field.kind, field.place, field.placeholder ?? '');
  }

  /**
   * Looks just at fields that have reported, and is true when none has, so wait for ready before
   * relying on it.
   */
  get isValid(): boolean {
    return [...this.states.values()].every((state) => state.isValid);
  }

  /**
   * Focusing the frame reaches its document but not the input within, so the field is also told by
   * message.
   */
  focus(kind: FieldKind): void {
    this.#frames.get(kind)?.focus();
    this.#frames.get(kind)?.contentWindow?.postMessage({ order: 'focus' }, '*');
  }

  /**
   * Opens a private channel and hands one end to the number field, which answers through it. If
   * the bank must be asked, the owner's decision goes back the same way and a second answer
   * follows.
   */
  async tokenise(): Promise<TokenResult> {
    const { port1, port2 } = new MessageChannel();
    // Each call replaces the port's handler and waits for one message. It must therefore come
    // before the message that prompts the answer, both here and after the bank's question.
    const next = () => new Promise<TokenResult>((done) => (port1.onmessage = ({ data }) => done(data as TokenResult)));
    const first = next();
    this.#frames.get('number')?.contentWindow?.postMessage({ order: 'tokenise' }, '*', [port2]);
    const answer = await first;
    // Invalid fields, or a card the bank does not ask about, need no second round.
    if ('invalid' in answer || !answer.asksBank) return answer;
    const isApproved = await ask('Harbor Bank', 'Is it you who uses this card?', 'Approve', 'Refuse');
    const final = next();
    port1.postMessage(isApproved);
    return final;
  }

  /**
   * Stops listening before the frames go; a form that has been taken down cannot be used again.
   */
  teardown(): void {
    this.#stop();
    for (const frame of this.#frames.values()) frame.remove();
  }

  #mount(kind: FieldKind, place: Element, placeholder: string): void {
    const frame = document.createElement('iframe');
    // The frame gets the form's id through its address, and the listener expects it back in each
    // message.
    const query = new URLSearchParams({ form: this.#form, kind, gateway: this.gateway, placeholder });
    frame.src = `${processorAddress('card-field.html')}?${query}`;
    frame.title = { number: 'Card number', expirationDate: 'Expiration date', cvv: 'Security code' }[kind];
    frame.style.cssText = 'display:block;width:100%;height:100%;border:0';
    // Registered before it is attached, because the listener drops messages from frames it does
    // not know.
    this.#frames.set(kind, frame);
    place.append(frame);
  }
}
