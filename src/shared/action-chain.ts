import { isRecord } from './is-record';

export interface ActionRequest {
  readonly type: string;
  readonly params?: object | null;
}

/** A copy of the value's fields. Models hold some behind accessors that a spread does not see. */
export const fieldsOf = (value: unknown): object => {
  if (!isRecord(value)) return {};
  return typeof value['toJSON'] === 'function' ? (value['toJSON']() as object) : { ...value };
};

/**
 * Performs actions one after the other, until one fails. Each gets the fields of the one before beneath its own
 * parameters; those of the last come back.
 */
export async function performInTurn(
  list: readonly ActionRequest[] | null | undefined,
  perform: (type: string, params: object) => unknown,
): Promise<object> {
  let outcome = {};
  for (const { type, params } of list ?? []) {
    outcome = fieldsOf(await perform(type, { ...outcome, ...fieldsOf(params) }));
  }
  return outcome;
}
