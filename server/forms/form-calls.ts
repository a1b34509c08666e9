import type * as Answers from '../../src/core/rest/answers';
import { isFieldShown } from '../../src/kit/form-fields/conditions';
import { takeCaptcha } from '../accounts/captcha-tokens';
import { consumerOf } from '../accounts/who';
import { nextNumber, perVisit } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf } from '../rest/request-data';
import { SAMPLE_FORMS } from './sample-forms';

export interface Submission {
  readonly id: string;
  readonly title: string;
  readonly answers: readonly (readonly [id: string, value: unknown])[];
}

/** What the store has received, newest first. */
export const keptSubmissions = perVisit((): Submission[] => []);

const LARGEST_FILE = 10 * 1024 * 1024;
const isFile = (type: string) => /^upload[ _]file$/.test(type);
const isWordless = (type: string) => /^(button|hologram|text[ _]block)$/.test(type);

const findForm = (id: string) =>
  SAMPLE_FORMS.find((form) => form.id === id) ?? refuse('We don’t know this form.', ResultCode.notFound);

const checkFile = (label: string, value: string): void => {
  if (value === '') return;
  const [, content] = /^data:[^,]*;base64,(.*)$/.exec(value) ?? [];
  if (content === undefined) refuse(`“${label}” is no file.`, ResultCode.invalidParameter);
  if (content!.length * 0.75 > LARGEST_FILE) refuse(`“${label}” is too large.`, ResultCode.invalidParameter);
};

const receive = (call: ApiCall): Answers.SubmittedForm => {
  const form = findForm(call.params['formId'] ?? '');
  if (form.requires_logged_in_customer && !consumerOf(call.session)) {
    refuse('Please sign in to send this form.', ResultCode.authenticationError);
  }
  // The phone app has no strangers.
  const isFromApp = call.request.get('referer')?.includes('/store_mobile') ?? false;
  if (!form.allow_no_captcha_submission && !isFromApp) takeCaptcha(call);
  const data = recordOf(call.data['data']);
  for (const field of form.template.fields) {
    const value = Object.hasOwn(data, field.id) ? data[field.id] : undefined;
    const isMissing = value === undefined || value === null || value === '' || value === false || String(value) === '';
    const isAsked = field.required && !isWordless(field.type) && isFieldShown(field, (id) => data[id]);
    if (isAsked && isMissing) refuse(`Please fill in “${field.label}”.`, ResultCode.missingParameter);
    if (isFile(field.type)) checkFile(field.label ?? '', textOf(value));
  }
  const id = nextNumber(call.session);
  keptSubmissions(call.session).unshift({ id, title: form.title ?? '', answers: Object.entries(data) });
  return { id };
};

export const formCalls = (api: ApiRoutes): void => {
  api.get<Answers.FormTemplate>(':entity/forms/:formId/template', (call) => findForm(call.params['formId'] ?? ''));
  api.post<Answers.SubmittedForm>('forms/:formId/submission', receive);
};
