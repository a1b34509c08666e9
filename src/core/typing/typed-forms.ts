import { holdsSecret } from '../../shared/secret-field';
import { sessionStore } from '../../shared/storage';
import { formsPutAside } from './keep-typing';

type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/** Fields by what one reads beside them: what stood there before somebody came, and what he left there. */
type TypedForm = Readonly<Record<string, readonly [before: string, now: string]>>;

interface KeptForms {
  readonly writer: string | undefined;
  readonly at: number;
  readonly forms: readonly TypedForm[];
}

const KEY = 'qz_typedForms';
const FIELD = /^(text|textarea|search|email|password|tel|url|number|date|time|select-one|checkbox|radio)$/;
/** On a slow line a form needs its time to come. */
const COMES_WITHIN_MS = 20_000;
/** What the store fills in by itself can come later than its form, and nothing tells of it. */
const LOOK_AGAIN_MS = 100;
/** Whoever opens the page later began something else. */
const STILL_MEANT_MS = 60_000;

const isTicked = (field: Field): field is HTMLInputElement => /^(checkbox|radio)$/.test(field.type);
const isChosen = (field: Field) => isTicked(field) || field.type === 'select-one';
const entryOf = (field: Field): string => (isTicked(field) ? String(field.checked) : field.value);
const emptyOf = (field: Field): string => (isTicked(field) ? 'false' : '');

function enter(field: Field, entry: string): void {
  if (isTicked(field)) return field.click();
  field.value = entry;
  for (const event of ['input', 'change']) field.dispatchEvent(new CustomEvent(event, { bubbles: true }));
}

const entered = (form: HTMLFormElement | null | undefined): readonly Field[] =>
  (Array.from(form?.elements ?? []) as Field[]).filter(({ type }) => FIELD.test(type));

/** The component that drew the form. The merchant's own forms have none. */
function homeOf(form: HTMLFormElement): string | undefined {
  let home = form.parentElement;
  while (home && !home.localName.startsWith('qz-')) home = home.parentElement;
  return home?.localName;
}

/** Of several fields with the same words nobody could say later which is which: those are left out. */
function fieldsOf(form: HTMLFormElement): Map<string, Field> {
  const [home, fields, alike] = [homeOf(form), new Map<string, Field>(), new Set<string>()];
  for (const field of home ? entered(form) : []) {
    const words = field.getAttribute('aria-label') ?? field.labels?.[0]?.textContent?.trim();
    const name = [home, field.type, field.name, words].join();
    if (fields.has(name)) alike.add(name);
    if (!holdsSecret(field)) fields.set(name, field);
  }
  for (const name of alike) fields.delete(name);
  return fields;
}

/** Whether it is the form that somebody was filling in, and not its like for another address or person. */
function isSame(form: TypedForm, fields: ReadonlyMap<string, Field>): boolean {
  const shown = Object.entries(form).filter(([name]) => fields.has(name));
  const isAsLeft = ([name, entries]: (typeof shown)[number]) => {
    const field = fields.get(name)!;
    return isChosen(field) || field === document.activeElement || entries.includes(entryOf(field));
  };
  return shown.some(([, [before, now]]) => before !== now) && shown.every(isAsLeft);
}

/**
 * Follows what somebody types into our forms, and fills them in again when they come back: after the page was loaded
 * anew, and when it had put an element aside. Whatever stands outside of a form acts or is kept as one types, and a
 * number would change an order.
 */
export class TypedForms {
  private before = new WeakMap<EventTarget, string>();
  /** What has not found its form yet. */
  private readonly coming = new Set<TypedForm>();
  /** Whose it is. */
  private comingFor?: string;

  /** @param writer who types, for whom and where; nothing while that is not known */
  constructor(private readonly writer: () => string | undefined) {
    const note = ({ type, target }: Event) => {
      const field = target as Field;
      if (!field.form || this.before.has(field)) return;
      const nothing = isTicked(field) ? String(!field.checked) : '';
      this.before.set(field, type === 'focusin' ? entryOf(field) : nothing);
    };
    // Safari doesn't focus a box that is ticked, and browsers fill in more than the field that has the focus.
    for (const type of ['focusin', 'input']) document.addEventListener(type, note, true);
    // Somebody may have begun before this code was there.
    for (const field of entered((document.activeElement as Field | null)?.form)) this.before.set(field, emptyOf(field));
    formsPutAside.of = (element) => {
      const forms = this.typedIn(element);
      return () => forms.forEach((form) => this.bringBack(form, element, this.writer()));
    };
  }

  /** For the same page, which is about to be loaded anew. */
  keep(): void {
    const forms = [...this.typedIn(document), ...this.coming];
    // The shop can be renewed once more before anyone is known.
    const writer = this.writer() ?? this.comingFor;
    sessionStore.setJson(KEY, { writer, at: Date.now(), forms } satisfies KeptForms);
  }

  restore(): void {
    const kept = sessionStore.getJson<KeptForms>(KEY);
    sessionStore.remove(KEY);
    if (!kept?.writer || Date.now() - kept.at > STILL_MEANT_MS) return;
    this.comingFor = kept.writer;
    for (const form of kept.forms) this.bringBack(form, document, kept.writer);
  }

  /** Whoever leaves takes along what he has typed. */
  forget(): void {
    for (const field of Array.from(document.forms).flatMap(entered)) {
      if (this.isTyped(field) && entryOf(field) !== emptyOf(field)) enter(field, emptyOf(field));
    }
    this.before = new WeakMap();
  }

  private isTyped(field: Field): boolean {
    return this.before.has(field) && this.before.get(field) !== entryOf(field);
  }

  private typedIn(place: ParentNode): readonly TypedForm[] {
    const forms = Array.from(place.querySelectorAll('form'), (form) =>
      Array.from(fieldsOf(form), ([name, field]) => {
        const now = entryOf(field);
        return [name, [this.before.get(field) ?? now, now]] as const;
      }),
    );
    return forms.filter((fields) => fields.some(([, [before, now]]) => before !== now)).map(Object.fromEntries);
  }

  private bringBack(typed: TypedForm, place: ParentNode, writer: string | undefined): void {
    const left = new Map(Object.entries(typed).filter(([, [before, now]]) => before !== now));
    let form: HTMLFormElement | undefined;
    const look = () => {
      if (writer && this.writer() !== writer) return;
      if (!form?.isConnected) form = [...place.querySelectorAll('form')].find((one) => isSame(typed, fieldsOf(one)));
      for (const [name, field] of form ? fieldsOf(form) : []) {
        const entries = left.get(name);
        if (!entries || !left.delete(name)) continue;
        this.before.set(field, entries[0]);
        const [before, now] = entries;
        // By now he may have typed something else.
        if (isChosen(field) ? entryOf(field) !== now : entryOf(field) === before) enter(field, now);
      }
      if (left.size === 0) end();
    };
    const end = () => {
      clearInterval(timer);
      this.coming.delete(typed);
    };
    this.coming.add(typed);
    const timer = setInterval(look, LOOK_AGAIN_MS);
    setTimeout(end, COMES_WITHIN_MS);
    look();
  }
}
