import type * as Answers from '../../src/core/rest/answers';
import { PASTED } from '../content/pasted';

type Field = Answers.FormField;

/** A form with what people who try the store should know about it. */
export interface SampleForm extends Answers.FormTemplate {
  readonly shows: string;
}

const field = (type: string, id: string, label: string, more: Partial<Field> = {}): Field => ({
  type,
  id,
  label,
  ...more,
});

/** Shows a field while another one's answer passes the test. */
const shownIf = (subject: string, operator: string, operand?: string | number): Partial<Field> => ({
  has_condition: true,
  condition_type: 'show_if',
  list_operator: 'and',
  condition_list: [
    {
      condition_field_subject: subject,
      condition_operator: operator,
      ...(operand !== undefined && { condition_compare_to_operand: operand }),
    },
  ],
});

const half = { style: { width: '49%' } };

const tasting: SampleForm = {
  id: '2101',
  title: 'A tasting at your place',
  shows: 'A condition, a file and your own details, filled in once you are signed in',
  allow_no_captcha_submission: true,
  template: {
    fields: [
      field('text block', 'list', '', { text_block_value: PASTED }),
      field('text', 'name', 'Your name', { required: true, customer_populate_attr: 'name', ...half }),
      field('email', 'email', 'Email', { required: true, customer_populate_attr: 'email', ...half }),
      field('tel', 'phone', 'Phone', { customer_populate_attr: 'phone_number', ...half }),
      field('date', 'day', 'Which day would suit you?', { required: true, ...half }),
      field('radio', 'occasion', 'What is the occasion?', {
        required: true,
        group_options: ['A birthday', 'A party at work', 'Just thirst'],
      }),
      field('text', 'company', 'Which company?', { required: true, ...shownIf('occasion', 'eq', 'A party at work') }),
      field('upload file', 'menu', 'Your menu, so that we can choose the wines'),
      field('text_area', 'wishes', 'Anything else?', { placeholder: 'Allergies, favorites, the mother-in-law …' }),
    ],
    styles: { width_value: 640, width_value_type: 'px' },
  },
};

/** Nothing of it may run or lie over the page. */
const HOSTILE =
  '<p>Read <b>this</b> and <a href="/terms" target="_blank">our terms</a>.</p><img src="data:,x" alt="" onerror="alert(1)">' +
  '<script>alert(2)</script><div style="position:fixed;inset:0">Still in its place</div><a href="javascript:alert(3)">No way</a>';

const everything: SampleForm = {
  id: '2102',
  title: 'Everything <b>we</b> can ask',
  shows: 'All types of fields, one that nobody knows, odd names and hostile markup',
  template: {
    fields: [
      field('text', 'constructor', 'Text', { required: true, placeholder: 'Anything', ...half }),
      field('email', 'a.b', 'Email', { required: true, ...half }),
      field('tel', 'reportValidity', 'Phone', half),
      field('url', 'site', 'Web site', half),
      field('number', 'bottles', 'Number', { default_value: 6, ...half }),
      field('select', 'wine', 'Select', { required: true, group_options: ['Red', 'White', 'Rosé'], ...half }),
      field('date', 'born', 'Date of birth', { is_date_of_birth: true, ...half }),
      field('time', 'time', 'Time', half),
      field('radio', 'gift', 'Radio: is it a gift?', { required: true, group_options: ['Yes', 'No'] }),
      field('radio', 'wrapped', 'Radio: shall we wrap it?', { group_options: ['Yes', 'No'] }),
      field('checkbox', 'news', 'Checkbox: what may we write about?', {
        required: true,
        showButtons: true,
        subtitle: 'You can change this at any time.',
        group_options: [
          { label: 'New arrivals', subtitle: 'Twice a month' },
          { label: 'Tastings' },
          'Whatever is <i>cheap</i>',
        ],
      }),
      field('upload file', 'label', 'Upload file', half),
      field('upload_file', 'second label', 'Upload_file', half),
      field('text area', 'note', 'Text area'),
      field('text_area', 'second note', 'Text_area'),
      field('text block', 'terms', 'Text block', { required: true, text_block_value: HOSTILE }),
      field('text_block', 'hint', '', { text_block_value: 'Text_block: plain words.' }),
      field('hologram', 'unknown', 'Nobody can see this', { required: true }),
      field('google_login_button', 'google', 'Google'),
      field('facebook_login_button', 'facebook', 'Facebook'),
      field('acceptance', 'agreed', 'I am 21 or older, and I agree', { required: true }),
      field('button', 'send', '', { button_type: 'submit', button_content: 'Button: send it' }),
    ],
  },
};

const operators: readonly (readonly [operator: string, operand?: string | number])[] = [
  ['eq', 'red wine'],
  ['ne', 'red wine'],
  ['gt', 'm'],
  ['gte', 'm'],
  ['lt', 'm'],
  ['lte', 'm'],
  ['includes', 'wine'],
  ['not_includes', 'wine'],
  ['is_empty'],
  ['not_empty'],
  ['starts_with', 'red'],
  ['not_starts_with', 'red'],
  ['ends_with', 'wine'],
  ['not_ends_with', 'wine'],
  ['matches', 'R%w%e'],
  ['not_matches', 'R%w%e'],
];

const conditions: SampleForm = {
  id: '2103',
  title: 'Fields that come and go',
  shows: 'Each condition by itself: type "red wine" and other words',
  allow_no_captcha_submission: true,
  template: {
    fields: [
      field('text', 'drink', 'What do you drink?', { placeholder: 'red wine' }),
      ...operators.map(([operator, operand]) =>
        field('text block', operator, '', {
          text_block_value: `${operator} ${operand ?? ''}`,
          ...shownIf('drink', operator, operand),
          ...half,
        }),
      ),
      field('email', 'contact', 'Email (gone as soon as you type "no mail" above)', {
        required: true,
        ...shownIf('drink', 'ne', 'no mail'),
      }),
    ],
  },
};

const customersOnly: SampleForm = {
  id: '2104',
  title: 'The cellar list',
  shows: 'For customers only',
  requires_logged_in_customer: true,
  template: {
    fields: [
      field('text', 'name', 'Name', { required: true, customer_populate_attr: 'name' }),
      field('date', 'born', 'Date of birth', { is_date_of_birth: true, customer_populate_attr: 'date_of_birth' }),
      field('text', 'token', 'Has to stay empty', { customer_populate_attr: 'client_token' }),
    ],
    styles: { alignment: 'left' },
  },
};

const popup: SampleForm = {
  id: '2105',
  title: 'One question',
  shows: 'In a popup, which closes once the answer is sent',
  allow_no_captcha_submission: true,
  template: {
    fields: [
      field('select', 'heard', 'How did you hear about us?', {
        required: true,
        group_options: ['From a friend', 'On the way home', 'In a dream'],
      }),
    ],
    styles: { show_form_title: 'No' },
  },
};

export const SAMPLE_FORMS: readonly SampleForm[] = [tasting, everything, conditions, customersOnly, popup];
/** The one that its page shows in a popup. */
export const POPUP_FORM = popup;
