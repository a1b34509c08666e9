import { Directive, ElementRef, computed, effect, inject, input, signal } from '@angular/core';
import type { FormField } from '../../core/rest/answers/form-answers';
import { type FormSubmission, controlOf } from './form-submission';

let fields = 0;

/**
 * What all fields of a form have in common. Their components carry it on their own element, and whatever they are made
 * of finds it there.
 */
@Directive({
  host: { class: 'mobile-full-width', '[style.width]': 'width()', '(input)': "problem.set('')" },
})
export class FormFieldDirective {
  readonly field = input.required<FormField>();
  readonly formSubmission = input.required<FormSubmission>();
  readonly showFieldName = input(true);
  readonly width = input<string>();

  /** Buttons have none. */
  readonly control = computed(() => controlOf(this.formSubmission(), this.field().id)!);
  /** What the control holds. Controls are no signals, and a view that reads them shows what was. */
  readonly value = signal<unknown>('');
  readonly isRequired = computed(() => Boolean(this.field().required));
  /** Why the form can't be sent as it is, or a doubt about what was typed. */
  readonly problem = signal('');
  readonly problemId = `qz-field-problem-${++fields}`;

  constructor() {
    // The browser's own words vanish after a moment, and some apps never show them.
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'invalid',
      ({ target }) => this.problem.set((target as HTMLInputElement).validationMessage),
      true,
    );
    effect((onCleanup) => {
      const control = this.control();
      this.value.set(control?.value);
      const changes = control?.valueChanges.subscribe((value) => this.value.set(value));
      onCleanup(() => changes?.unsubscribe());
    });
  }

  /**
   * Looks at the answer once the field has been left. Words that appear at once would push away the very button for
   * which somebody left it, and his click would miss.
   */
  check(findProblem: () => string): void {
    const tell = () => this.problem.set(findProblem());
    if (document.querySelector(':active')) window.addEventListener('mouseup', () => setTimeout(tell), { once: true });
    else tell();
  }

  /** Takes an answer over from a field that the forms kit knows nothing of. */
  enter(value: unknown): void {
    this.control().markAsDirty();
    this.control().setValue(value);
  }
}

/** How a field's component takes it up. */
export const FORM_FIELD = {
  directive: FormFieldDirective,
  inputs: ['field', 'formSubmission', 'showFieldName', 'width'],
};
