import { jsonText } from './plain-data';

/** One kind of browser storage as every room uses it: it never throws. */
export interface TextStore {
  get(key: string): string | null;
  /** Says whether the text outlives the page. */
  set(key: string, text: string): boolean;
  /** Keeps the value as JSON. */
  setJson(key: string, value: unknown): void;
  remove(key: string): void;
  /** Every key that holds something, also those of others. */
  keys(): string[];
  /** The stored text read as JSON; nothing when it is absent or unreadable. */
  getJson<T>(key: string): T | undefined;
}

/**
 * Browsers that block storage, in frames above all, throw at the first touch. What is written then lives as long as
 * the page, so that a shopper can at least finish what he began.
 */
class SafeStore implements TextStore {
  private readonly memory = new Map<string, string>();

  constructor(private readonly open: () => Storage) {}

  get(key: string): string | null {
    const kept = this.memory.get(key);
    if (kept !== undefined) return kept;
    return this.attempt((store) => store.getItem(key)) ?? null;
  }

  set(key: string, text: string): boolean {
    const written = this.attempt((store) => {
      store.setItem(key, text);
      return true;
    });
    if (written) this.memory.delete(key);
    else this.memory.set(key, text);
    return written ?? false;
  }

  setJson(key: string, value: unknown): void {
    this.set(key, jsonText(value));
  }

  remove(key: string): void {
    this.memory.delete(key);
    this.attempt((store) => store.removeItem(key));
  }

  keys(): string[] {
    const stored = this.attempt((store) => Object.keys(store)) ?? [];
    return [...new Set([...stored, ...this.memory.keys()])];
  }

  getJson<T>(key: string): T | undefined {
    const text = this.get(key);
    if (!text) return undefined;
    try {
      return JSON.parse(text) as T;
    } catch {
      return undefined;
    }
  }

  private attempt<R>(use: (store: Storage) => R): R | undefined {
    try {
      return use(this.open());
    } catch {
      return undefined;
    }
  }
}

export const localStore: TextStore = new SafeStore(() => window.localStorage);
export const sessionStore: TextStore = new SafeStore(() => window.sessionStorage);
