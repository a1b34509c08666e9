import { Pipe, PipeTransform, inject } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { cleanHtml } from '../../core/html/clean-html';

/** Many cards carry the same badge, and cleaning takes longer than drawing it. */
const cleaned = new Map<string, SafeHtml>();
const MOST_KEPT = 500;

/**
 * Markup of the server, cleaned and ready to be put into an element. The framework's own cleaner would take its classes'
 * company, the inline styles and drawings, away; nothing else may pass this one by.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string | null | undefined): SafeHtml {
    const text = markup ?? '';
    let html = cleaned.get(text);
    if (!html) {
      if (cleaned.size >= MOST_KEPT) cleaned.clear();
      cleaned.set(text, (html = this.sanitizer.bypassSecurityTrustHtml(cleanHtml(text))));
    }
    return html;
  }
}
