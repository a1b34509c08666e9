/*
 * Switches between one button that shows the current option and a list of all options, both drawn
 * with the template handed in by the owner. Choosing folds the list and emits the option; what is
 * current changes only when the owner passes a new value back in.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  type TemplateRef,
  afterNextRender,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { faAngleDown } from '@fortawesome/free-solid-svg-icons/faAngleDown';
import { IconComponent } from '../../../core/display/icon.component';
import { ChoiceComponent } from './choice.component';

/** Shows what is chosen. A click opens all that one can choose from in its place. */
@Component({
  selector: 'qz-folded-choices',
  imports: [ChoiceComponent, IconComponent, NgTemplateOutlet],
  template: `
    @if (isOpen()) {
      @for (option of options(); track $index) {
        <button
          qz-choice
          [isSelected]="option === current()"
          [attr.data-hook]="hooks().option"
          (click)="choose(option)"
        >
          <ng-container *ngTemplateOutlet="row(); context: { $implicit: option }" />
        </button>
      }
    } @else {
      <button
        type="button"
        class="qz-current"
        aria-expanded="false"
        [attr.data-hook]="hooks().current"
        (click)="turn(true)"
      >
        <span><ng-container *ngTemplateOutlet="row(); context: { $implicit: current() }" /></span>
        <qz-icon [attr.data-hook]="hooks().arrow" [icon]="arrow" />
      </button>
    }
  `,
  styleUrl: './folded-choices.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FoldedChoicesComponent<T> {
  readonly options = input.required<readonly T[]>();
  /**
   * Matched against the options with ===, so for objects it has to be the very instance from the
   * list; an equal copy leaves every option unmarked. While it is undefined, the row template is
   * drawn with undefined and must cope with that.
   */
  readonly current = input<T>();
  /** Draws one of them; it gets the option. */
  readonly row = input.required<TemplateRef<{ readonly $implicit: T | undefined }>>();
  /** The `data-hook`s of the parts. */
  readonly hooks = input.required<Readonly<Record<'current' | 'arrow' | 'option', string>>>();
  readonly chosen = output<T>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  protected readonly isOpen = signal(false);
  protected readonly arrow = faAngleDown;

  protected choose(option: T): void {
    // Choosing the option that is already current takes the same path: the list folds and the
    // option is emitted again.
    this.turn(false);
    this.chosen.emit(option);
  }

  protected turn(isOpen: boolean): void {
    this.isOpen.set(isOpen);
    // What was clicked is gone, and so is its focus.
    const focus = () => this.host.querySelector<HTMLElement>('[aria-pressed=true], button')?.focus();
    // The buttons are swapped only at the next render, so looking for one right away would find
    // the old ones. The injector is passed because a click handler runs outside an injection
    // context, where afterNextRender would throw.
    afterNextRender(focus, { injector: this.injector });
  }
}
