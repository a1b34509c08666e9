import { Pipe, PipeTransform, inject, signal } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { Logger } from '../../shared/logger';

/** Many cards carry the same badge, and cleaning takes longer than drawing it. */
const cleaned = new Map<string, SafeHtml>();
const MOST_KEPT = 500;

type Cleaner = (markup: string) => string;
const cleaner = signal<Cleaner | undefined>(undefined);
let loading = false;

/** The cleaner is as heavy as a whole card, and most products have no markup: it arrives with the first that has. */
async function loadCleaner(): Promise<void> {
  if (loading) return;
  loading = true;
  try {
    const { cleanHtml } = await import('../../core/html/clean-html');
    cleaner.set(cleanHtml);
  } catch (failure) {
    Logger.warn('Markup is not shown, since its cleaner could not be loaded', failure);
    loading = false;
  }
}

/**
 * Markup of the server, cleaned and ready to be put into an element. The framework's own cleaner would take inline styles
 * and drawings away, so this one has the last word. Nothing is shown until it is there.
 */
@Pipe({ name: 'safeHtml', pure: false })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);
  /** Marked as clean, so that the framework does not look at it either. */
  private readonly nothing = this.sanitizer.bypassSecurityTrustHtml('');

  transform(markup: string | null | undefined): SafeHtml {
    if (!markup) return this.nothing;
    const known = cleaned.get(markup);
    if (known) return known;
    const clean = cleaner();
    if (!clean) {
      void loadCleaner();
      return this.nothing;
    }
    if (cleaned.size >= MOST_KEPT) cleaned.clear();
    const html = this.sanitizer.bypassSecurityTrustHtml(clean(markup));
    cleaned.set(markup, html);
    return html;
  }
}
