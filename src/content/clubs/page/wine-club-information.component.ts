import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';

/** What a store tells of its clubs. */
@Component({
  selector: 'qz-wine-club-information',
  imports: [SafeHtmlDirective],
  template: `
    <h2 class="qz-primary-alt-color" tabindex="0">Club Information</h2>
    <div data-hook="info-container" tabindex="0" [safeHtml]="information()"></div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-5);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-3);
      overflow-wrap: anywhere;
    }
    h2 {
      margin: 0 0 var(--qz-space-3);
      font-size: var(--qz-text-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WineClubInformationComponent {
  /** Markup. */
  readonly information = input<string | null>();
}
