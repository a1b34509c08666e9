import { holdsSecret } from '../../shared/secret-field';
import { sessionStore } from '../../shared/storage';
import type { Identifier } from '../models/product';

type Field = HTMLInputElement | HTMLTextAreaElement;

interface KeptTexts {
  readonly customerId: Identifier | undefined;
  readonly at: number;
  readonly texts: Readonly<Record<string, string>>;
}

const KEY = 'qz_typedTexts';
/** The merchant's own fields are none of ours. */
const FIELDS = ':is([qz-element], [data-qz-page], .qz-dialog) :is(input, textarea)';
/** A search begins to suggest as soon as something is typed. */
const TEXT = /^(text|textarea|email|tel|url|number|date)$/;
/** On a slow line a form needs its time to come. */
const COMES_WITHIN_MS = 20_000;
/** Whoever opens the page later began something else. */
const STILL_MEANT_MS = 60_000;

/** The fields that somebody types in, by what he reads beside them. */
function textFields(): Map<string, Field> {
  const fields = new Map<string, Field>();
  for (const field of document.querySelectorAll<Field>(FIELDS)) {
    if (!TEXT.test(field.type) || holdsSecret(field)) continue;
    const words = field.getAttribute('aria-label') ?? field.labels?.[0]?.textContent?.trim();
    let name = [field.type, field.name, words].join();
    while (fields.has(name)) name += '+';
    fields.set(name, field);
  }
  return fields;
}

/** Keeps what the shopper has typed for the same page, which is about to be loaded anew. */
export function keepTypedTexts(customerId: Identifier | undefined): void {
  const texts = Object.fromEntries(Array.from(textFields(), ([name, { value }]) => [name, value]));
  sessionStore.setJson(KEY, { customerId, at: Date.now(), texts } satisfies KeptTexts);
}

/** Puts the texts back as soon as their fields are there. Each is written once: from then on the shopper has it. */
export function restoreTypedTexts(customerId: Identifier | undefined): void {
  const kept = sessionStore.getJson<KeptTexts>(KEY);
  sessionStore.remove(KEY);
  if (!kept || kept.customerId !== customerId || Date.now() - kept.at > STILL_MEANT_MS) return;
  const texts = new Map(Object.entries(kept.texts).filter(([, text]) => text));
  const look = () => {
    for (const [name, field] of texts.size ? textFields() : []) {
      const text = texts.get(name);
      if (text === undefined || !texts.delete(name) || field.value === text) continue;
      field.value = text;
      for (const event of ['input', 'change']) field.dispatchEvent(new Event(event, { bubbles: true }));
    }
  };
  const observer = new MutationObserver(look);
  observer.observe(document.body, { childList: true, subtree: true });
  setTimeout(() => observer.disconnect(), COMES_WITHIN_MS);
  look();
}
