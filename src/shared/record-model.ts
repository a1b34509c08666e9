class RecordModel {
  constructor(record?: object | null) {
    const fields = record as Readonly<Record<string, unknown>> | null | undefined;
    for (const name of Object.keys(fields ?? {})) {
      const value = fields![name];
      if (!(name in this) && typeof value !== 'function') (this as Record<string, unknown>)[name] = value;
    }
  }

  toJSON(): object {
    return { ...this };
  }
}

/**
 * The class of models that show the fields of a server's record under their own names, beside what they work out:
 *
 *     class Club extends recordModel<ClubRecord>() {
 *       get hasFulfiller() { return Boolean(this.fulfillers?.length); }
 *     }
 *
 * A model is made from each new record and not changed afterwards. One whose record needs reading first (other names,
 * models inside) hands what it has read to `super`. A field with the name of a member is left out: the member answers.
 */
export const recordModel = <R extends object>() =>
  RecordModel as unknown as new (record?: Partial<R> | null) => R & { toJSON(): R };
