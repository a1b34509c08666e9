import { Injectable, inject } from '@angular/core';
import { ElementColorScheme } from '../../core/style/element-color-scheme';
import { Logger } from '../../shared/logger';
import { registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';
import { AppConfigService } from './app-config.service';

interface NamedColour {
  readonly name?: string;
  readonly color?: unknown;
}
interface ShownLogo {
  readonly url?: unknown;
  readonly name?: unknown;
}

/** Of the app's pictures and those of the web: an address that runs something is none. */
const isPicture = (address: string): boolean =>
  /^(https:|data:image\/)/i.test(address) || !/^\s*[a-z][a-z\d+.-]*:|^\s*[\\/]{2}/i.test(address);

/** The back office shows a store how its app would look with other colours, or another logo. */
@Injectable({ providedIn: 'root' })
export class AppPreview {
  private readonly app = inject(AppConfigService).appInformation();

  serve(): void {
    // A frame in the app belongs to somebody else.
    const mayDecorate = ({ source }: Sender) => source === window || source === window.parent;
    registerRemote('changeClassData', ({ name, color }: NamedColour, sender: Sender) => {
      if (name && mayDecorate(sender)) ElementColorScheme.update({ [name]: color });
    });
    registerRemote('changeLogoData', (shown: ShownLogo, sender: Sender) => {
      if (mayDecorate(sender)) this.showLogo(shown);
    });
  }

  private showLogo({ url, name }: ShownLogo): void {
    if (!url) Object.assign(this.app, { merchantName: String(name ?? ''), useMerchantLogo: false });
    else if (isPicture(String(url))) Object.assign(this.app, { merchantLogo: String(url), useMerchantLogo: true });
    else Logger.error('[AppPreview] The logo was not taken over: its address is none of a picture');
  }
}
