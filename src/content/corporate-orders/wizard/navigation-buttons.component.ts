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
        class="qz-button-solid qz-primary-alt-background qz-primary-alt-border-color continue-btn"
        [disabled]="isContinueDisabled()"
        (click)="onContinueClicked.emit()"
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
    .continue-btn:disabled {
      cursor: not-allowed;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NavigationButtonsComponent {
  readonly showBack = input(false, { transform: booleanAttribute });
  readonly showContinue = input(false, { transform: booleanAttribute });
  readonly continueText = input('Continue');
  readonly isContinueDisabled = input(false, { transform: booleanAttribute });
  readonly onBackClicked = output();
  readonly onContinueClicked = output();
}
