/*
 * Decides which fields of a form are on the page and which component draws them. An effect runs
 * refresh when an input changes, and a subscription to valueChanges runs it after an answer, as
 * conditions may depend on it. A round of refresh that gives a field its start value stops there;
 * one that starts none writes shownFields, which the template draws.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type Type,
  ViewEncapsulation,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import type { FormField } from '../../core/rest/answers/form-answers';
import { LateComponentDirective } from '../display/late-component.directive';
import { ConditionResolverService } from './condition-resolver.service';
import { FIELDS, type FieldTable } from './field-table';
import { type FormSubmission, controlOf, startField } from './form-submission';

/**
 * Made anew by refresh. The template tracks the field inside, so a new record for the same field
 * keeps its place in the page.
 */
interface ShownField {
  readonly field: FormField;
  readonly component: Type<unknown>;
  readonly inputs: Readonly<Record<string, unknown>>;
}

/** Draws the fields of a form in their order, as far as their conditions hold. */
@Component({
  selector: 'qz-form-fields',
  imports: [LateComponentDirective],
  template: `@for (shown of shownFields(); track shown.field) {
    <ng-container [qzLateComponent]="shown.component" [inputs]="shown.inputs" />
  }`,
  styles: `
    qz-form-fields {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-4) 10px;
    }
    /* Many pages have a header that stays, and a field without its name says little. */
    qz-form-fields :is(input, select, textarea) {
      scroll-margin-block: calc(8 * var(--qz-rem));
    }
    @media (max-width: 768px) {
      qz-form-fields > .mobile-full-width {
        width: 100% !important;
      }
    }
  `,
  // The fields are components of their own.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormFieldsComponent {
  readonly fields = input.required<readonly FormField[]>();
  readonly formSubmission = input.required<FormSubmission>();
  readonly showFieldNames = input(true);
  /** Types of fields that only some forms have. */
  readonly moreFields = input<FieldTable>({});

  protected readonly shownFields = signal<readonly ShownField[]>([]);
  private readonly conditions = inject(ConditionResolverService);
  /**
   * Read once, when the component is made; the limit is that of the media query above.
   */
  private readonly isWide = window.innerWidth > 768;

  constructor() {
    effect((onCleanup) => {
      const refresh = () => this.refresh();
      // A value may be set while another effect runs; untracked keeps that effect from depending
      // on the signals that refresh reads.
      const changes = this.formSubmission().valueChanges.subscribe(() => untracked(refresh));
      onCleanup(() => changes.unsubscribe());
      // Comes after subscribing: a start value set in here returns through valueChanges, and that
      // inner call draws the fields. The other way round, nothing would be drawn.
      refresh();
    });
  }

  private refresh(): void {
    const formSubmission = this.formSubmission();
    const showFieldName = this.showFieldNames();
    const table = { ...FIELDS, ...this.moreFields() };
    const shown = this.fields().filter((field) => this.conditions.resolveFieldConditionList(formSubmission, field));
    // Stops at the first field that startField changes. Its setValue has by then run refresh anew,
    // which took care of the others.
    const isStarted = shown.some((field) => {
      const control = controlOf(formSubmission, field.id);
      return control && startField(field, control);
    });
    // That was a change like any other, and conditions may hang on it.
    if (isStarted) return;
    this.shownFields.set(
      shown.flatMap((field) => {
        // Own keys only, or a type named 'constructor' would find what objects inherit. A field
        // without an id is not drawn either.
        const component = field.id && Object.hasOwn(table, field.type) ? table[field.type] : undefined;
        if (!component) {
          // What can't be drawn can't be filled in.
          controlOf(formSubmission, field.id)?.clearValidators();
          // An event here would call refresh, which would come to this line again, without end.
          controlOf(formSubmission, field.id)?.updateValueAndValidity({ emitEvent: false });
          return [];
        }
        // A width of '50%' becomes calc(50% - 10px), which leaves room for the gap of 10px between
        // columns.
        const width = this.isWide ? `calc(${field.style?.width || '100%'} - 10px)` : undefined;
        return { field, component, inputs: { field, formSubmission, showFieldName, width } };
      }),
    );
  }
}
