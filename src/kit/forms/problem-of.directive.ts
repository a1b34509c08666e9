import { Directive, effect, input } from '@angular/core';

let problems = 0;

/** On the words that say what is wrong with a field: whoever comes back to the field hears them again. */
@Directive({ selector: '[qzProblemOf]', host: { '[id]': 'id' } })
export class ProblemOfDirective {
  readonly qzProblemOf = input.required<HTMLElement>();
  protected readonly id = `qz-problem-${++problems}`;

  constructor() {
    effect((onCleanup) => {
      const field = this.qzProblemOf();
      field.setAttribute('aria-describedby', this.id);
      onCleanup(() => field.removeAttribute('aria-describedby'));
    });
  }
}
