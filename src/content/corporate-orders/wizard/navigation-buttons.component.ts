/*
 * Draws a Back and a Continue button, each only where its input asks for it, and reports clicks
 * through outputs; changing the step is left to the parent. While Continue is disabled it stays
 * focusable and is merely marked with aria-disabled, so proceed() has to hold the click back.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';

/** The ways from one step to the next and to the one before. */
@Component({
  selector: 'qz-navigation-buttons',
  template: `
    @if (showBack()) {
      <button
        type="button"
        class="qz-button-outline qz-primary-alt-color qz-primary-alt-border-color back-btn"
        (click)="onBackClicked.emit()"
      >
        Back
      </button>
    }
    @if (showContinue()) {
      <button
        type="button"
        class="qz-button-solid continue-btn"
        [class.qz-primary-alt-background]="!isContinueDisabled()"
        [class.qz-primary-alt-border-color]="!isContinueDisabled()"
        [attr.aria-disabled]="isContinueDisabled() || null"
        (click)="proceed()"
      >
        {{ continueText() }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--qz-space-3);
    }
    button {
      margin: 0;
    }
    .back-btn {
      font-weight: var(--qz-weight-strong);
    }
    /* A button that is really disabled would lose the focus of those who use keys. */
    [aria-disabled] {
      border-color: #ddd;
      background: #ddd;
      color: var(--qz-ink-soft);
      cursor: not-allowed;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NavigationButtonsComponent {
  /**
   * With booleanAttribute the bare attribute in a template counts as true, and the text "false" as
   * false.
   */
  readonly showBack = input(false, { transform: booleanAttribute });
  readonly showContinue = input(false, { transform: booleanAttribute });
  readonly continueText = input('Continue');
  readonly isContinueDisabled = input(false, { transform: booleanAttribute });
  readonly onBackClicked = output();
  readonly onContinueClicked = output();

  /**
   * The browser still fires clicks, from the keyboard too, on a button that has only
   * aria-disabled. Without this check a greyed Continue would go on.
   */
  protected proceed(): void {
    if (!this.isContinueDisabled()) this.onContinueClicked.emit();
  }
}
