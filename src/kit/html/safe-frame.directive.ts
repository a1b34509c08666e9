import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import { readUrl } from '../../shared/read-url';
import { settings } from '../../shared/settings';

/** An address that may fill a frame: nothing that would run in our own page, and nobody's plain http but our own. */
function frameAddress(address: string): string | undefined {
  const hosts = [settings.mapsSite, ...Object.values(settings.apiHosts), ...Object.values(settings.widgetHosts)];
  const origins = ['', ...hosts].map((host) => new URL(host, document.baseURI).origin);
  const url = readUrl(address, document.baseURI);
  return url && (url.protocol === 'https:' || origins.includes(url.origin)) ? url.href : undefined;
}

/** What a frame shows. Use it in place of a binding to `src`, which the framework's own cleaner refuses. */
@Directive({ selector: 'iframe[safeSrc]' })
export class SafeFrameDirective {
  readonly safeSrc = input<string | null>();

  constructor() {
    const frame = inject<ElementRef<HTMLIFrameElement>>(ElementRef).nativeElement;
    effect(() => {
      const address = frameAddress(this.safeSrc() ?? '');
      if (address) frame.src = address;
      else frame.removeAttribute('src');
    });
  }
}
