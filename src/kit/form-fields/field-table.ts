/*
 * Ties the type string of a form field to the component class that draws it. The values are
 * classes, not instances, so whoever looks one up still has to have it created. The imports are
 * static, so loading this table loads all of these components along with it.
 */
import type { Type } from '@angular/core';
import { AcceptanceInputComponent } from './fields/acceptance-input.component';
import { ButtonInputComponent } from './fields/button-input.component';
import { CheckboxInputComponent } from './fields/checkbox-input.component';
import { DateInputComponent } from './fields/date-input.component';
import { EmailInputComponent } from './fields/email-input.component';
import { NumberInputComponent } from './fields/number-input.component';
import { PhoneInputComponent } from './fields/phone-input.component';
import { RadioInputComponent } from './fields/radio-input.component';
import { SelectInputComponent } from './fields/select-input.component';
import { TextAreaInputComponent } from './fields/text-area-input.component';
import { TextBlockComponent } from './fields/text-block.component';
import { TextInputComponent } from './fields/text-input.component';
import { TimeInputComponent } from './fields/time-input.component';
import { UploadInputComponent } from './fields/upload-input.component';
import { UrlInputComponent } from './fields/url-input.component';

/** What draws a field, by its type. */
export type FieldTable = Readonly<Record<string, Type<unknown>>>;

/**
 * Keys match exactly, including case. A type spelled with a space and its twin with an underscore
 * lead to the same class, so change both entries together. Object.hasOwn tells a listed type from
 * a name that plain objects inherit, such as 'constructor'.
 */
export const FIELDS: FieldTable = {
  acceptance: AcceptanceInputComponent,
  button: ButtonInputComponent,
  checkbox: CheckboxInputComponent,
  date: DateInputComponent,
  email: EmailInputComponent,
  number: NumberInputComponent,
  radio: RadioInputComponent,
  select: SelectInputComponent,
  tel: PhoneInputComponent,
  text: TextInputComponent,
  'text area': TextAreaInputComponent,
  text_area: TextAreaInputComponent,
  'text block': TextBlockComponent,
  text_block: TextBlockComponent,
  time: TimeInputComponent,
  'upload file': UploadInputComponent,
  upload_file: UploadInputComponent,
  url: UrlInputComponent,
};
