import { ElementRef, type Signal, effect, inject, signal } from '@angular/core';

/** An element, or a record that holds it. */
export type ReferenceElement = Element | { readonly nativeElement?: Element | null } | null | undefined;

/**
 * One percent of the width of an element that stands somewhere else on the page. Around the host style sheets know it by
 * themselves, so then there is none.
 */
export function widthReference(given: () => ReferenceElement): Signal<string | undefined> {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const percent = signal<string | undefined>(undefined);
  effect((onCleanup) => {
    const reference = given();
    // A page may write it as an attribute, which holds text.
    const isRecord = typeof reference === 'object' && reference && 'nativeElement' in reference;
    const element = isRecord ? reference.nativeElement : reference;
    if (!(element instanceof Element) || element.contains(host)) return;
    const observer = new ResizeObserver(([entry]) => percent.set(`${entry!.contentRect.width / 100}px`));
    observer.observe(element);
    onCleanup(() => {
      observer.disconnect();
      percent.set(undefined);
    });
  });
  return percent.asReadonly();
}
