import type { Identifier } from './common';

/** Yes and no come as truth values or as 1 and 0. */
type Flag = boolean | number;

export interface FieldCondition {
  /** The id of the field that is looked at. */
  readonly condition_field_subject: string;
  readonly condition_operator: string;
  readonly condition_compare_to_operand?: string | number;
}

export interface FormField {
  readonly id: string;
  readonly type: string;
  readonly label?: string;
  readonly required?: Flag;
  readonly placeholder?: string;
  readonly subtitle?: string;
  readonly group_options?: readonly (
    string | { readonly label: string; readonly checked?: Flag; readonly subtitle?: string }
  )[];
  readonly showButtons?: Flag;
  readonly text_block_value?: string;
  readonly default_value?: string | number;
  readonly is_date_of_birth?: Flag;
  readonly button_type?: string;
  readonly button_content?: string;
  readonly style?: { readonly width?: string };
  /** The customer's property that fills the field. */
  readonly customer_populate_attr?: string;
  readonly has_condition?: Flag;
  readonly condition_type?: string;
  readonly list_operator?: string;
  readonly condition_list?: readonly FieldCondition[] | null;
}

/** A form whose fields, conditions and look the store has defined. */
export interface FormTemplate {
  readonly id: Identifier;
  readonly title?: string;
  readonly requires_logged_in_customer?: Flag;
  readonly allow_no_captcha_submission?: Flag;
  readonly template: {
    readonly fields: readonly FormField[];
    readonly styles?: Readonly<Record<string, string | number | null>>;
  };
}

export interface SubmittedForm {
  readonly id: Identifier;
}
