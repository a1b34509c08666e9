import type { Area } from '../areas';
import { formCalls } from './form-calls';
import { formPages } from './form-pages';

/** Forms whose fields and conditions the store defines. */
export const forms: Area = {
  calls: [formCalls],
  pages: formPages,
  styles: ['server/forms/forms.css'],
};
