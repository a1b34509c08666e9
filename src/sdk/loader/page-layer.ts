import { installInnerFrameAccess } from '../inner-frame/access';
import { installFrames, installMessaging } from '../messaging';
import { installStyle } from '../style/install-style';
import { installUtilities } from '../utilities/sdk-utilities';
import { type PageBlock, installPageBlocks } from './page-blocks';
import { installPageMetadata } from './page-metadata';
import { startLoader } from './start';

/** Everything that a merchant's page gets from the loader, in the order in which it builds on itself. */
export function installPageLayer(served?: readonly PageBlock[]): void {
  installUtilities();
  installFrames();
  installMessaging();
  installInnerFrameAccess();
  installStyle();
  installPageMetadata();
  installPageBlocks(served);
  startLoader();
}
