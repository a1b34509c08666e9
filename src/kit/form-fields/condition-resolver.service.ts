import { Injectable } from '@angular/core';
import type { FormField } from '../../core/rest/answers/form-answers';
import { type Operand, conditionHolds, isFieldShown } from './conditions';
import { type FormSubmission, controlOf, rulesOf } from './form-submission';

/** Keeps the fields of a form in step with their conditions. */
@Injectable({ providedIn: 'root' })
export class ConditionResolverService {
  /**
   * Whether the field is shown. Its rules go along: what nobody sees can't keep anybody from sending, whether it is
   * empty or holds half an address.
   */
  resolveFieldConditionList(group: FormSubmission, field: FormField): boolean {
    const isShown = isFieldShown(field, (id) => controlOf(group, id)?.value);
    if (field.has_condition) this.keepRules(group, field, isShown);
    return isShown;
  }

  resolveCondition(value: unknown, operator: string, operand?: Operand): boolean {
    return conditionHolds(value, operator, operand);
  }

  private keepRules(group: FormSubmission, field: FormField, isShown: boolean): void {
    const control = controlOf(group, field.id);
    if (!control) return;
    if (isShown) control.addValidators(rulesOf(field));
    else control.removeValidators(rulesOf({ ...field, required: true }));
    // An event would ask this very question again: the values' listeners do.
    control.updateValueAndValidity({ emitEvent: false });
  }
}
