import { Directive, ElementRef, effect, inject, input, output, signal } from '@angular/core';
import { Logger } from '../../shared/logger';
import type { HtmlStrength } from './clean-html';

type Cleaner = typeof import('./clean-html').cleanHtml;

const cleaner = signal<Cleaner | undefined>(undefined);
let loading: Promise<void> | undefined;

/**
 * The cleaner is as heavy as a whole card, and most products have no markup: it arrives with the first that has, or
 * before it, where markup has to stand at once.
 */
export function loadCleaner(): Promise<void> {
  loading ??= import('./clean-html').then(
    ({ cleanHtml }) => cleaner.set(cleanHtml),
    (failure: unknown) => {
      Logger.warn('Markup is not shown, since its cleaner could not be loaded', failure);
      loading = undefined;
    },
  );
  return loading;
}

/** Many cards carry the same badge, and cleaning takes longer than drawing it. */
const cleaned = new Map<string, string>();
const MOST_KEPT = 500;

/** The markup without whatever could run, or nothing while the cleaner is on its way. */
function safeHtml(markup: string, strength: HtmlStrength): string {
  const key = strength + markup;
  const known = cleaned.get(key);
  if (known !== undefined) return known;
  const clean = cleaner();
  if (!clean) {
    void loadCleaner();
    return '';
  }
  if (cleaned.size >= MOST_KEPT) cleaned.clear();
  const html = clean(markup, strength);
  cleaned.set(key, html);
  return html;
}

/**
 * Shows markup of the server in an element, cleaned. Use it wherever `[innerHTML]` comes to mind: the framework's own
 * cleaner takes inline styles and drawings away.
 */
@Directive({ selector: '[safeHtml]', host: { class: 'qz-markup' } })
export class SafeHtmlDirective {
  readonly safeHtml = input<string | null>();
  /** By who wrote it: customers get fewer means than the store, and its content pages more. */
  readonly htmlStrength = input<HtmlStrength>('strict');
  /** The words that can now be read there. Markup is drawn once its cleaner has arrived. */
  readonly drawn = output<string>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => {
      const markup = this.safeHtml() ?? '';
      // Most descriptions are plain sentences, which need no cleaner.
      if (/[<&]/.test(markup)) element.innerHTML = safeHtml(markup, this.htmlStrength());
      else element.textContent = markup;
      if (/["']#/.test(markup)) void import('./links-within').then((links) => links.followWithin(element));
      this.drawn.emit(element.textContent);
    });
  }
}
