/**
 * One input of a processor's card form. Runs in a frame on the processor's own origin, where the store's page can't
 * reach what is typed: it hears only whether the field is filled in well.
 */
import { expiryOf, isPast, passesCardCheck } from './processors/card-check';
import type { TokenAnswer } from './processors/card-tokens';

interface Field {
  readonly form: string;
  readonly kind: string;
  readonly value: string;
}

const query = new URLSearchParams(location.search);
const [form, kind, gateway] = ['form', 'kind', 'gateway'].map((name) => query.get(name) ?? '') as [
  string,
  string,
  string,
];
const input = document.querySelector('input')!;

/**
 * The lengths count separators too: an expiry of 7 characters has room for "12/2030". An unknown
 * kind gets a plain field.
 */
const LOOKS = {
  number: { label: 'Card number', autocomplete: 'cc-number', length: 23 },
  expirationDate: { label: 'Expiration date', autocomplete: 'cc-exp', length: 7 },
  cvv: { label: 'Security code', autocomplete: 'cc-csc', length: 4 },
}[kind] ?? { label: 'Field', autocomplete: 'off', length: 20 };

input.setAttribute('aria-label', LOOKS.label);
input.setAttribute('autocomplete', LOOKS.autocomplete);
input.maxLength = LOOKS.length;
input.placeholder = query.get('placeholder') ?? '';

/**
 * Drops the spaces that grouping puts in, so checks and grouping work on bare digits.
 */
const digits = (): string => input.value.replace(/\D/g, '');

const isValid = (): boolean => {
  if (kind === 'number') return passesCardCheck(digits());
  if (kind === 'cvv') return /^\d{3,4}$/.test(input.value);
  const date = expiryOf(input.value);
  return date !== undefined && !isPast(date);
};

/** Whether more typing could make it right. */
const isPromising = (): boolean => {
  if (isValid()) return true;
  // From 16 digits on, a number that fails the check counts as wrong.
  if (kind === 'number') return digits().length < 16;
  if (kind === 'cvv') return /^\d{0,3}$/.test(input.value);
  // Accepts the beginnings of a date: "1", "12/" and "12/3" pass, "13" doesn't. With a second
  // digit of the year, isValid alone decides.
  return /^(0?|1|0?[1-9]|1[0-2])\s*(\/\s*\d?)?$/.test(input.value);
};

const tell = (event: string): void =>
  parent.postMessage(
    { form, kind, event, isValid: isValid(), isPotentiallyValid: isPromising(), isEmpty: input.value === '' },
    '*',
  );

const separate = (): void => {
  // Setting the value moves the caret to the end, so an edit in the middle is left as typed.
  if (input.selectionStart !== input.value.length) return;
  if (kind === 'number') {
    // Numbers that begin with 34 or 37 are grouped 4-6-rest, others 4-4-4-rest: "41111" becomes
    // "4111 1". Below four digits nothing matches and the value stays.
    const groups = /^3[47]/.test(digits()) ? /^(\d{4})(\d{0,6})(\d*)$/ : /^(\d{4})(\d{0,4})(\d{0,4})(\d*)$/;
    const [, ...parts] = groups.exec(digits()) ?? [];
    if (parts.length) input.value = parts.filter(Boolean).join(' ');
  }
  // The slash comes with the third digit: "123" turns into "12/3".
  if (kind === 'expirationDate') input.value = input.value.replace(/^(\d\d)(\d)/, '$1/$2');
};

/** The other fields of the same form. Frames of one origin may look into each other, whoever holds them. */
const fieldsOfForm = (): ReadonlyMap<string, string> => {
  const found = new Map<string, string>();
  // A window's length is the number of its frames, and its indexes lead to them.
  for (const frame of Array.from({ length: parent.length }, (_, index) => parent[index]!)) {
    try {
      const field = Reflect.get(frame, 'cardField') as Field | undefined;
      // Two forms on one page stay apart by their form name.
      if (field?.form === form) found.set(field.kind, field.value);
    } catch {
      // A frame of somebody else.
    }
  }
  return found;
};

const send = async (path: string, body: object): Promise<unknown> => {
  const headers = { 'content-type': 'application/json' };
  const response = await fetch(`/outside/${path}`, { method: 'POST', headers, body: JSON.stringify(body) });
  return response.json();
};

/**
 * Any one field can do this for the whole form, since it reads its siblings. A field that isn't
 * found is sent as an empty string.
 */
const tokenise = async (port: MessagePort): Promise<void> => {
  const fields = fieldsOfForm();
  const [number, expiry, cvv] = ['number', 'expirationDate', 'cvv'].map((name) => fields.get(name) ?? '');
  const answer = (await send('cards', { gateway, number, expiry, cvv })) as TokenAnswer;
  if ('invalid' in answer || !answer.asksBank) return port.postMessage(answer);
  // Set before the answer goes out, so the page's yes or no finds a listener. The second answer
  // repeats the token with the outcome.
  port.onmessage = async ({ data }: MessageEvent<boolean>) => {
    await send('confirmations', { token: answer.token, isApproved: data });
    port.postMessage({ ...answer, asksBank: false, isRefused: !data });
  };
  port.postMessage(answer);
};

// A getter, so siblings read what the field holds when they ask, not what it held at loading.
Object.defineProperty(window, 'cardField', { get: (): Field => ({ form, kind, value: input.value }) });
input.addEventListener('input', (event) => {
  // Deletions aren't regrouped. An event sent by a script may have no inputType.
  if ((event as InputEvent).inputType?.startsWith('insert')) separate();
  input.classList.toggle('invalid', !isPromising());
  tell('change');
});
input.addEventListener('focus', () => tell('focus'));
input.addEventListener('blur', () => tell('blur'));
window.addEventListener('message', ({ data, ports, source }: MessageEvent<{ readonly order?: string }>) => {
  if (source !== parent) return;
  if (data.order === 'focus') input.focus();
  // Without a port there is nowhere to send the answer.
  if (data.order === 'tokenise' && ports[0]) void tokenise(ports[0]);
});
// Comes last, so that an order given in reply finds the listeners in place.
tell('ready');
