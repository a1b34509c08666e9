import { isMainWindow } from '../../shared/page-elements';
import type { syncSDKParams } from './access/parameter-sync';

/** Opens the screens of a page. In a frame, the page around it first says for which store and in whose name it asks. */
export async function startFramedPage(module: string): Promise<void> {
  const widget = window.ostrelWidget!;
  if (!isMainWindow()) await (widget.utils!['syncSDKParams'] as typeof syncSDKParams)();
  await widget.startModule![module]!();
}
