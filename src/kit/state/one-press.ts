import { Injector, inject } from '@angular/core';
import { onceDrawn } from './once-drawn';

/**
 * One press, one change, until the button says what it does next. On a busy phone a second tap may wait behind the first
 * one, whose change nobody has seen yet; and who double-clicks means one click.
 */
export class OnePress {
  private readonly injector = inject(Injector);
  private button: EventTarget | null = null;
  private readableFrom = 0;

  /** Whether a click means what its button does now. */
  counts({ timeStamp, detail, currentTarget }: UIEvent): boolean {
    const isSame = currentTarget === this.button;
    if (isSame && (timeStamp < this.readableFrom || detail > 1)) return false;
    this.button = currentTarget;
    this.changed();
    return true;
  }

  /** What the last pressed button does has changed, also without a press just now. */
  changed(): void {
    this.readableFrom = Infinity;
    onceDrawn(this.injector, () => void (this.readableFrom = performance.now()));
  }
}
