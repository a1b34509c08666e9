/*
 * Keeps a button and the menu it opens, including where the keyboard focus is. Opening draws the
 * entries and then focuses the chosen one; the arrow keys walk between them, and choosing, Escape
 * or Tab closes the menu and gives the focus back to the button. The choice in force belongs to
 * the host: the component emits a new value and shows it as chosen once the host passes it back
 * in.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  inject,
  input,
  output,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { IconComponent } from '../../../core/display/icon.component';
import { ClickOutsideDirective } from '../../../kit/display/click-outside.directive';

/**
 * The value identifies the entry: it is tracked, compared with the chosen one and emitted, so it
 * must be unique within a menu.
 */
export interface MenuChoice {
  readonly value: string;
  readonly caption: string;
}

/** A button whose menu offers some things to choose from, with a mark on the one in force. */
@Component({
  selector: 'qz-choice-menu',
  imports: [ClickOutsideDirective, IconComponent],
  template: `
    <button
      #opener
      type="button"
      class="qz-opener"
      aria-haspopup="menu"
      [attr.aria-label]="label()"
      [attr.aria-expanded]="isOpen()"
      [attr.data-hook]="hook() && hook() + 's'"
      (click)="isOpen() ? close() : open()"
    >
      <span>{{ text() }}</span>
      <qz-icon [icon]="chevron" />
    </button>
    @if (isOpen()) {
      <div role="menu" [attr.aria-label]="label()" [ignoredElements]="[opener]" (clickOutside)="isOpen.set(false)">
        @for (choice of choices(); track choice.value) {
          @let isChosen = choice.value === chosen();
          <button
            #entry
            type="button"
            role="menuitemradio"
            tabindex="-1"
            [attr.aria-checked]="isChosen"
            [attr.data-hook]="hook() && hook() + '-' + choice.value"
            (click)="choose(choice.value)"
          >
            <qz-icon [icon]="isChosen ? chosenIcon : openIcon" />
            {{ choice.caption }}
          </button>
        }
      </div>
    }
  `,
  styleUrl: './choice-menu.component.css',
  host: {
    '(keydown.arrowdown)': 'walk($event, 1)',
    '(keydown.arrowup)': 'walk($event, -1)',
    '(keydown.escape)': 'close()',
    '(keydown.tab)': 'close()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceMenuComponent {
  /** What is chosen here. */
  readonly label = input.required<string>();
  readonly text = input.required<string>();
  readonly choices = input.required<readonly MenuChoice[]>();
  readonly chosen = input<string>();
  /** Marks the button, with an "s", and each entry, with its value. */
  readonly hook = input<string>();
  readonly choiceChanged = output<string>();

  protected readonly isOpen = signal(false);
  protected readonly chevron = faChevronDown;
  protected readonly chosenIcon = faCircleCheck;
  protected readonly openIcon = faCircle;
  private readonly opener = viewChild.required<ElementRef<HTMLElement>>('opener');
  private readonly entries = viewChildren<ElementRef<HTMLElement>>('entry');
  private readonly injector = inject(Injector);

  protected open(): void {
    this.isOpen.set(true);
    // Gives -1 if nothing is chosen or the chosen value isn't among the choices; focus turns that
    // into the first entry.
    const place = this.choices().findIndex(({ value }) => value === this.chosen());
    // The entries exist only after the menu is drawn, so focusing must wait for the render. The
    // injector is passed because an event handler runs outside an injection context.
    afterNextRender({ write: () => this.focus(place) }, { injector: this.injector });
  }

  /**
   * Does nothing while closed, so that Escape or Tab on the closed button doesn't touch the focus.
   * On Tab the focus returns to the button first, and the browser then moves on from there. A
   * click outside bypasses this method and leaves the focus where the user put it.
   */
  protected close(): void {
    if (!this.isOpen()) return;
    this.isOpen.set(false);
    this.opener().nativeElement.focus({ preventScroll: true });
  }

  protected choose(value: string): void {
    // Closing comes first, so the focus is back on the button before the host reacts to the new
    // value.
    this.close();
    if (value !== this.chosen()) this.choiceChanged.emit(value);
  }

  protected walk(event: Event, step: 1 | -1): void {
    // Keeps the arrow keys from scrolling the page.
    event.preventDefault();
    if (this.isOpen())
      this.focus(this.entries().findIndex(({ nativeElement: entry }) => entry === event.target) + step);
    else this.open();
  }

  /**
   * Clamps the place, so walking stops at the ends: in a menu of three, a step down from index 2
   * asks for 3 and stays at 2. Without entries last is -1, nothing is found and nothing happens.
   */
  private focus(place: number): void {
    const last = this.entries().length - 1;
    this.entries()[Math.min(Math.max(place, 0), last)]?.nativeElement.focus();
  }
}
