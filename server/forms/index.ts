import type { Area } from '../areas';
import { formCalls } from './form-calls';
import { formPages } from './form-pages';
import { signupCalls } from './signup-calls';

/** Forms whose fields and conditions the store defines. */
export const forms: Area = {
  calls: [formCalls, signupCalls],
  pages: formPages,
  styles: ['server/forms/forms.css'],
};
