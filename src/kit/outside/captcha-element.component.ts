import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  afterNextRender,
  inject,
  input,
  model,
  signal,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { wasLost } from '../../shared/line';
import { loadScript } from '../../shared/load-script';
import { settings } from '../../shared/settings';
import { LoadFailureComponent } from '../state/load-failure.component';

interface Turnstile {
  render(container: string, options: Readonly<Record<string, unknown>>): unknown;
  reset(container: string): void;
  remove?(container: string): void;
}

declare global {
  interface Window {
    turnstile?: Turnstile;
    QZ_CLOURFLARE_TURNSTILE_CLIENT_KEY?: string;
  }
}

/** Whether a new account needs one. An installation without a captcha asks for none, whatever the store wishes. */
export const needsSignupCaptcha = (): boolean =>
  Boolean(inject(ConfigManagerService).enableSignupCaptcha) && settings.captchaScript !== '';

const SCRIPT_ID = 'cf-turnstile-script';

/** A challenge that tells people from programs. Its token goes with the form around it. */
@Component({
  selector: 'qz-captcha-element',
  imports: [LoadFailureComponent],
  template: `<div class="cf-turnstile" data-hook="captcha-element-container" [id]="containerId"></div>
    @if (failed()) {
      <qz-load-failure reason="The security check could not be loaded." (again)="show()" />
    }`,
  styles: `
    :host {
      display: block;
    }
    .cf-turnstile {
      width: 100%;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CaptchaElementComponent {
  /** What the challenge is for, in the provider's statistics. */
  readonly category = input('');
  readonly captchaToken = model('');
  readonly captchaError = model('');

  protected readonly containerId = `cf-turnstile-${Math.round(Math.random() * 100_000)}`;
  protected readonly failed = signal(false);
  private readonly siteKey = window.QZ_CLOURFLARE_TURNSTILE_CLIENT_KEY ?? settings.captchaKey;
  private isLeft = false;

  constructor() {
    afterNextRender(() => void this.show());
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      window.turnstile?.remove?.(this.selector);
    });
  }

  /** Asks anew, for example after the form was refused: a token serves only once. */
  resetCaptcha(): void {
    window.turnstile?.reset(this.selector);
    this.captchaToken.set('');
  }

  protected async show(): Promise<void> {
    this.failed.set(false);
    try {
      await loadTurnstile();
    } catch {
      this.failed.set(true);
      if ((await wasLost()) && this.failed() && !this.isLeft) void this.show();
      return;
    }
    if (this.isLeft) return;
    window.turnstile?.render(this.selector, {
      sitekey: this.siteKey,
      theme: 'light',
      action: this.category(),
      callback: (token: string) => {
        // The visitor has passed after all: an earlier error no longer stands in his way.
        this.captchaError.set('');
        this.captchaToken.set(token);
      },
      'error-callback': (code: unknown) => this.captchaError.set(String(code)),
    });
  }

  private get selector(): string {
    return `#${this.containerId}`;
  }
}

async function loadTurnstile(): Promise<void> {
  if (window.turnstile && document.getElementById(SCRIPT_ID)) return;
  // Switched off: the form goes without a token.
  if (!settings.captchaScript) return;
  const address = new URL(settings.captchaScript, document.baseURI);
  address.searchParams.set('render', 'explicit');
  await loadScript(address.href, { id: SCRIPT_ID });
}
