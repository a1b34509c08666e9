import { Directive, effect, input } from '@angular/core';

let problems = 0;

/**
 * On the words that say what is wrong with a field, or with several: whoever comes back to it hears them again. A field in
 * a component of its own is named by an element around it.
 */
@Directive({ selector: '[qzProblemOf]', host: { '[id]': 'id' } })
export class ProblemOfDirective {
  readonly qzProblemOf = input.required({
    transform: (places: HTMLElement | readonly HTMLElement[]) => [places].flat(),
  });
  protected readonly id = `qz-problem-${++problems}`;

  constructor() {
    effect((onCleanup) => {
      const fields = this.qzProblemOf().map((place) => place.querySelector('input') ?? place);
      for (const field of fields) field.setAttribute('aria-describedby', this.id);
      onCleanup(() => fields.forEach((field) => field.removeAttribute('aria-describedby')));
    });
  }
}
