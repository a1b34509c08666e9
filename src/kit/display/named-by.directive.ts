import { Directive, input } from '@angular/core';

let named = 0;

function idOf(words: HTMLElement): string {
  // Rules for the parts of a control would show them.
  if (words.hidden) words.style.display = 'none';
  return (words.id ||= `qz-words-${++named}`);
}

/**
 * What a control is called by those who hear it, or speak to their device: the words that others see, or hidden ones for
 * an icon. Merchants' scripts go on finding it by a fixed `aria-label`, which browsers then pass over. It counts again
 * where the control itself is one of the places.
 */
@Directive({ selector: '[qzNamedBy]', host: { '[attr.aria-labelledby]': 'qzNamedBy()' } })
export class NamedByDirective {
  readonly qzNamedBy = input.required({
    transform: (words: HTMLElement | readonly HTMLElement[]) => [words].flat().map(idOf).join(' ') || null,
  });
}
