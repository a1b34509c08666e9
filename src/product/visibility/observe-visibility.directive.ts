import { AfterViewInit, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';
import { currentRatio, watchElement } from './visibility-watch';

/** What counts as the whole element: the browser reckons in fractions and may find 0.9999 of one in full view. */
const WHOLE = 0.99;

/**
 * Tells when its element has come into view and stayed there.
 *
 * Each sighting is held for `debounceTime` and then checked again, so that what only rushes past while somebody scrolls
 * does not count.
 */
@Directive({ selector: '[observeVisibility]' })
export class ObserveVisibilityDirective implements AfterViewInit {
  readonly debounceTime = input(0);
  /** Share of the element that must be in view. */
  readonly threshold = input(1);
  /** Goes on after the first report. */
  readonly persistObservation = input(false);
  /** Never watches; read once, at the start. */
  readonly preventObservation = input(false);
  readonly visible = output<HTMLElement>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private stop?: () => void;

  private get share(): number {
    return Math.min(this.threshold(), WHOLE);
  }

  ngAfterViewInit(): void {
    if (this.preventObservation()) return;
    this.stop = watchElement(this.host, this.share, () => void this.report());
    this.destroyRef.onDestroy(() => this.end());
  }

  private async report(): Promise<void> {
    await new Promise((held) => setTimeout(held, this.debounceTime()));
    if (!this.stop || (await currentRatio(this.host)) < this.share) return;
    // It may have left the page, or another sighting may have been reported meanwhile.
    if (!this.stop) return;
    if (!this.persistObservation()) this.end();
    this.visible.emit(this.host);
  }

  private end(): void {
    this.stop?.();
    this.stop = undefined;
  }
}
