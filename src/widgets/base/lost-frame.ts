import { wasLost } from '../../shared/line';

/**
 * Loads a frame again that got lost for want of a line: the browser has put a page of its own into it, and that stays. A
 * frame that is only slow to start is left alone.
 */
export function mendLostFrame(frame: HTMLIFrameElement, isThere: () => boolean): void {
  frame.addEventListener('load', async () => {
    // Not by its address, which would make a step in the browser's history.
    if (!isThere() && (await wasLost()) && !isThere()) frame.contentWindow?.location.replace(frame.src);
  });
}
