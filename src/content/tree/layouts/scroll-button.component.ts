/*
 * Draws a single arrow button and reports its clicks; the row around it decides when it exists and
 * how far to move. One flag picks the edge, the icon and the spoken label together. The strip it
 * sits in lets the pointer through and only the button takes it back, so content beside the arrow
 * stays clickable.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { IconComponent } from '../../../core/display/icon.component';

/** A round arrow over one edge of a row that can be moved. Narrow screens go without: there one swipes. */
@Component({
  selector: 'qz-scroll-button',
  imports: [IconComponent],
  template: `<button
    type="button"
    [attr.aria-label]="isBack() ? 'Switch to Previous Item' : 'Switch to Next Item'"
    (click)="buttonClicked.emit()"
  >
    <qz-icon [icon]="isBack() ? back : next" />
  </button>`,
  styles: `
    :host {
      position: absolute;
      z-index: 1;
      top: 0;
      right: 0;
      bottom: 0;
      display: flex;
      align-items: center;
      justify-content: center;
      width: 64px;
      pointer-events: none;
    }
    :host(.qz-back) {
      right: auto;
      left: 0;
    }
    button {
      width: 54px;
      height: 54px;
      border: 0;
      border-radius: 50%;
      background: var(--qz-surface);
      box-shadow: var(--qz-shadow-1);
      color: var(--qz-ink);
      font-size: var(--qz-text-2);
      pointer-events: auto;
      cursor: pointer;
      opacity: 0.88;
      transition: opacity var(--qz-quick);
    }
    button:hover {
      opacity: 1;
    }
    @media (max-width: 700px) {
      :host {
        display: none;
      }
    }
  `,
  host: { '[class.qz-back]': 'isBack()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScrollButtonComponent {
  /**
   * Thanks to the transform, the bare attribute in a template counts as true.
   */
  readonly isBack = input(false, { transform: booleanAttribute });
  /**
   * Carries no direction; the parent binds a different move to each of its two buttons.
   */
  readonly buttonClicked = output<void>();

  /**
   * Kept as fields because a template can reach members of its class but not the file's imports.
   */
  protected readonly back = faChevronLeft;
  protected readonly next = faChevronRight;
}
