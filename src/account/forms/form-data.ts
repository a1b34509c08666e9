import type { FormSubmission } from '../../kit/form-fields/form-submission';
import { readDocument } from '../../kit/forms/read-document';

const answerOf = async (value: unknown): Promise<unknown> =>
  value instanceof File ? (await readDocument(value)).data : value;

/** The answers by the ids of their fields, as the server takes them: a file is its whole content as a data address. */
export async function formData({ controls }: FormSubmission): Promise<Record<string, unknown>> {
  const answers = Object.entries(controls).map(async ([id, { value }]) => [id, await answerOf(value)] as const);
  return Object.fromEntries(await Promise.all(answers));
}
