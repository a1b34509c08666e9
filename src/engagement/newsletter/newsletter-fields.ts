/*
 * Describes the newsletter form as data, from which its component builds both the controls and
 * what is drawn. The phone and the date of birth appear only once texts are ticked, and the topics
 * depend on the store.
 */
import type { NotificationTopic } from '../../core/configuration/global-config';
import type { FormField } from '../../core/rest/answers/form-answers';

/**
 * One half and two quarters come to 97%, which leaves the email and both names room for gaps in
 * one row.
 */
const half = { width: '49%' };
const quarter = { width: '24%' };

/** Texts need a number, and somebody who is old enough. */
const forTexts = {
  has_condition: true,
  condition_type: 'show_if',
  condition_list: [{ condition_field_subject: 'sms_opt_in', condition_operator: 'not_empty' }],
  style: half,
};

/**
 * The ids are the keys under which the component reads the values, so a change here needs the same
 * change there. Topics start ticked: two of them give one field with two ticked options, and an
 * empty list gives no field.
 */
export const newsletterFields = (topics: readonly NotificationTopic[]): readonly FormField[] => [
  { id: 'email', type: 'email', label: 'Email', placeholder: 'example@gmail.com', required: true, style: half },
  {
    id: 'given_name',
    type: 'text',
    label: 'First Name',
    placeholder: 'John',
    customer_populate_attr: 'first_name',
    style: quarter,
  },
  {
    id: 'last_name',
    type: 'text',
    label: 'Last Name',
    placeholder: 'Doe',
    customer_populate_attr: 'last_name',
    style: quarter,
  },
  {
    id: 'sms_opt_in',
    type: 'checkbox',
    group_options: [
      {
        label: 'Send me exclusive offers and promotions via text!',
        subtitle: 'Messages and data rates may apply. Reply STOP to end.',
      },
    ],
  },
  { id: 'phone', type: 'tel', label: 'Please enter your phone', placeholder: '(XXX) XXX-XXXX', ...forTexts },
  {
    id: 'date_of_birth',
    type: 'date',
    label: 'Date Of Birth',
    placeholder: 'Date Of Birth',
    required: true,
    is_date_of_birth: true,
    ...forTexts,
  },
  // A heading over nothing would puzzle everybody.
  ...(topics.length
    ? [
        {
          id: 'available_topics',
          type: 'checkbox',
          label: 'Select Your Notification Preferences',
          subtitle: 'You can modify these anytime in your profile.',
          showButtons: true,
          group_options: topics.map(({ name }) => ({ label: name, checked: true })),
        },
      ]
    : []),
];
