import { error_log } from '../../sdk';
import { pageColours } from '../page/page-colours';
import { sendable } from '../page/sendable';
import type { BaseWidget, WidgetOptions } from './base-widget';

/**
 * A frame says that it is ready, and gets the page's colours and its parameters. A page that moves the frame starts its
 * document anew: that one needs them as well, while the page has long been told.
 */
export function serveInnerReady(widget: BaseWidget, { name, initialization_params, on_ready }: WidgetOptions): void {
  let known: Window | undefined;
  widget.isThere = () => known !== undefined;
  widget.registerCall('innerReady', (_data, { source }) => {
    if (source === known) return;
    const isFirst = !known;
    known = source;
    const tellPage = () => void (isFirst && on_ready?.(widget as never));

    const scheme = pageColours();
    if (scheme) void widget.setColorScheme(scheme);
    if (initialization_params) {
      widget
        .makeCall('setInitializationParams', sendable(initialization_params))
        .then(tellPage, (reason: unknown) => error_log(`The widget ${name} did not take its parameters:`, reason));
    } else tellPage();
    if (isFirst) window.dispatchEvent(new CustomEvent(`QZ_${name}Ready`));
  });
}
