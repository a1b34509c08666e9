/** The answer, or null in place of a failure and of an answer without content. */
export async function orNull<T>(ask: () => PromiseLike<T>): Promise<T | null> {
  try {
    return (await ask()) ?? null;
  } catch {
    return null;
  }
}

/**
 * Answers that all frames of a page share while it lives. A caller who comes while the first one still waits gets the
 * same answer. What failed is asked for again.
 */
export class SharedAnswers<T> {
  /** No plain record: a key is outside text, and may be called `constructor`. */
  private readonly answers = new Map<string, Promise<T | null>>();

  /** @param isWorthKeeping whether later callers get this answer too */
  constructor(private readonly isWorthKeeping: (answer: T) => boolean = () => true) {}

  get(key: unknown, ask: () => PromiseLike<T>): Promise<T | null> {
    const name = String(key);
    const known = this.answers.get(name);
    if (known) return known;
    const answer = orNull(ask).then((value) => {
      if (value === null || !this.isWorthKeeping(value)) this.answers.delete(name);
      return value;
    });
    this.answers.set(name, answer);
    return answer;
  }
}
