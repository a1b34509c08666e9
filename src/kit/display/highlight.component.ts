import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { TextRun } from '../steps/rich-text';

const escaped = (word: string) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** The text in pieces, of which those are bold that a word of the phrase stands for, in whatever letters. */
export function highlight(text: string | null | undefined, phrase: string | null | undefined): TextRun[] {
  if (!text) return [];
  const words = (phrase ?? '').split(' ').filter(Boolean);
  if (!words.length) return [{ text }];
  // Split by a group, every second piece is one of the words.
  return text
    .split(new RegExp(`(${words.map(escaped).join('|')})`, 'i'))
    .map((piece, place) => (place % 2 ? { text: piece, bold: true } : { text: piece }))
    .filter((piece) => piece.text);
}

/** A text in which the searched words stand out. */
@Component({
  selector: 'qz-highlight',
  template: `@for (piece of pieces(); track $index) {
    <span [class.highlighted]="piece.bold">{{ piece.text }}</span>
  }`,
  styles: `
    .highlighted {
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-weight: bold;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HighlightComponent {
  readonly text = input<string | null>();
  readonly phrase = input<string | null>();
  protected readonly pieces = computed(() => highlight(this.text(), this.phrase()));
}
