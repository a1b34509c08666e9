import { isMainWindow } from '../../shared/page-elements';
import type { syncSDKParams } from '../inner-frame/access/parameter-sync';

const widget = window.ostrelWidget!;

/** In a frame, the page around it says for which store and in whose name the requests go out. */
async function start(): Promise<void> {
  if (isMainWindow()) document.body.style.cssText = 'position: relative; overflow-y: visible';
  else await (widget.utils!['syncSDKParams'] as typeof syncSDKParams)();
  await widget.startModule!['ostrelContainers']!();
}

void start();
