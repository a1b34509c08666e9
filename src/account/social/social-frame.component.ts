import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { widgetHost } from '../../shared/assets';
import type { SocialMessage, SocialProvider } from './social-messages';

const NAMES: Readonly<Record<SocialProvider, string>> = { google: 'Google', facebook: 'Facebook' };
const ALL: readonly SocialProvider[] = ['google', 'facebook'];

/**
 * The buttons of Google and Facebook. They stand in a frame of the widget host, so that their scripts neither run in the
 * store's page nor need to know its site.
 *
 * The token that a success brings is as good as a password: whoever gets it sends it to the server and keeps it nowhere.
 */
@Component({
  selector: 'qz-social-frame',
  template: '@if (frameTitle()) {<iframe #frame referrerpolicy="origin" [title]="frameTitle()"></iframe>}',
  styles: `
    :host,
    iframe {
      display: block;
      width: 100%;
    }
    iframe {
      height: 105px;
      border: 0;
      background: transparent;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SocialFrameComponent {
  /** The providers whose buttons are shown. What the installation has no identifier for is left out. */
  readonly providers = input<readonly SocialProvider[]>(ALL);
  /** Somebody has pressed a button, and the provider is asking him. Google doesn't tell. */
  readonly started = output<SocialProvider>();
  /** The provider's refusal, in words for the visitor. */
  readonly failed = output<string>();
  readonly succeeded = output<{ readonly provider: SocialProvider; readonly token: string }>();

  private readonly config = inject(ConfigManagerService);
  private readonly frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  private readonly offered = computed(() => this.providers().filter((provider) => this.identifierOf(provider)));
  protected readonly frameTitle = computed(() => {
    const names = this.offered().map((provider) => NAMES[provider]);
    return names.length ? `Continue with ${names.join(' or ')}` : '';
  });

  constructor() {
    const listen = (event: MessageEvent<SocialMessage | undefined>) => this.hear(event);
    window.addEventListener('message', listen);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('message', listen));
    afterNextRender(() => {
      const frame = this.frame()?.nativeElement;
      if (frame) frame.src = this.address();
    });
  }

  private address(): string {
    const query = new URLSearchParams();
    if (this.offered().includes('google')) query.set('googleClientId', this.identifierOf('google'));
    if (this.offered().includes('facebook')) query.set('facebookAppId', this.identifierOf('facebook'));
    query.set('v', String(Date.now()));
    return `${widgetHost()}/social_login.html?${query}`;
  }

  private identifierOf(provider: SocialProvider): string {
    return provider === 'google' ? this.config.googleAuthClientId : this.config.facebookAppId;
  }

  /** On the store's own site the widget host is the page's own origin, where much else sends messages. */
  private hear({ origin, source, data }: MessageEvent<SocialMessage | undefined>): void {
    const frame = this.frame()?.nativeElement;
    if (!frame || source !== frame.contentWindow || origin !== new URL(widgetHost()).origin) return;
    if (!data || !this.offered().includes(data.provider)) return;
    if (data.key === 'socialAuthStart') this.started.emit(data.provider);
    else if (data.key === 'socialAuthError') this.failed.emit(data.errorMsg);
    else if (data.key === 'socialAuthSuccess') this.succeeded.emit({ provider: data.provider, token: data.token });
  }
}
