/*
 * Shows a fixed notice with an icon, centred on the page, and takes no input and offers no way on.
 * The host is at least as high as the window and the page inside inherits that minimum, so the
 * notice stays in the middle even where the surrounding element has no height of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { faFaceFrown } from '@fortawesome/free-regular-svg-icons/faFaceFrown';
import { IconComponent } from '../../core/display/icon.component';

/** What a visitor under age sees in place of the app. */
@Component({
  selector: 'qz-underage-fallback',
  imports: [IconComponent],
  template: `<div class="qz-page qz-secondary-background">
    <div class="under-21-bar qz-primary-color">
      <b>Oh Noes</b>
      <qz-icon [icon]="frown" />
      <p>You Must Be Over <b>21</b> To Use This App</p>
    </div>
  </div>`,
  styles: `
    :host {
      display: block;
      height: 100%;
      min-height: 100vh;
    }
    .qz-page {
      display: flex;
      box-sizing: border-box;
      height: 100%;
      min-height: inherit;
      padding: var(--qz-space-4);
      text-align: center;
    }
    .under-21-bar {
      display: flex;
      flex: 1;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: 15px;
      height: 80%;
      margin: auto;
      font-size: 30px;
      font-weight: 300;
      line-height: var(--qz-line-tight);
    }
    p {
      margin: 0;
    }
    b {
      font-size: 40px;
      font-weight: 500;
    }
    qz-icon {
      font-size: 128px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnderageFallbackComponent {
  /**
   * Kept as a member because the template can read only what its class holds.
   */
  protected readonly frown = faFaceFrown;
}
