/*
 * Sends one question as JSON and returns the `result` inside the answer's `data`, after checking
 * that its container can be shown.
 */
import type { Identifier } from '../../core/models/product-record';
import type { ContainerRecord } from '../../core/rest/answers';
import { showsAnswer } from '../../content';
import { jsonText } from '../../shared/plain-data';
import { LONGEST_ANSWER_MS, exchange, parsed } from '../../shared/request';

const ENDPOINT = '/zemby-api/generation';

export interface Question {
  /**
   * May be `undefined`, in which case JSON would leave the field out.
   */
  readonly merchant_id: Identifier | undefined;
  /** The stores that deliver to the shopper. */
  readonly merchant_ids: readonly (Identifier | undefined)[];
  readonly query: string;
  readonly previous_context: readonly unknown[];
}

export interface GeneratedAnswer {
  readonly container: ContainerRecord;
  /**
   * Not checked here, hence `unknown`; `keptChat` replaces whatever isn't a list with an empty
   * one.
   */
  readonly previous_context?: unknown;
}

/** Asks the page's own server, which is not the platform: whatever the status says, a readable answer counts. */
export async function generateAnswer(question: Question, control: AbortController): Promise<GeneratedAnswer> {
  const { response, text } = await exchange(
    ENDPOINT,
    { method: 'POST', headers: { 'content-type': 'application/json' }, body: jsonText(question) },
    { control, patience: LONGEST_ANSWER_MS },
  );
  // Each step may be missing, and then `result` is `undefined` and the check below throws.
  const result = (parsed(text) as { readonly data?: { readonly result?: GeneratedAnswer } } | undefined)?.data?.result;
  if (!showsAnswer(result?.container)) throw new Error(`There is nothing to show in the answer (${response.status})`);
  return result!;
}
