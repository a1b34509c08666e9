import { sdkNamespace } from '../../sdk';
import type { ColourScheme } from '../../shared/colours';
import type { ContentCalls } from '../../shared/frame-calls';
import { Logger } from '../../shared/logger';
import { BaseWidget, type WidgetParams } from '../base/base-widget';
import { pageColours } from '../page/page-colours';

/** Long enough for a poor line. */
const PATIENCE_MS = 20_000;

export type OnReady = (widget?: unknown) => unknown;

export type WidgetArguments<Params = WidgetParams> = [
  element: Element | string,
  params?: Params | null,
  onReady?: OnReady,
];

/** A widget whose content is an element on the page itself. */
export interface InlineWidget extends BaseWidget {
  customElement?: HTMLElement;
}

/** Where the content asks for things to be done on the page. */
export const NAVIGATION_MESSAGES: readonly (keyof ContentCalls)[] = [
  'openProducts',
  'openProductSearch',
  'openProductsQuery',
  'openBasicCategory',
  'openCategory',
  'openEvent',
  'openProduct',
  'useCoupon',
];

/** From now on, the elements of the page bring their wishes to widgets of this name. */
export function hearElements(name: string): void {
  sdkNamespace().__currentWidgetName = name;
}

export function fillInline(widget: InlineWidget, name: string, [element, params, onReady]: WidgetArguments): void {
  BaseWidget.call(widget, {
    name,
    element,
    initialization_params: params ?? {},
    inline_widget: true,
  });
  // The page hears of it when it has the widget in hand, as with those in frames.
  if (onReady) setTimeout(onReady);
}

/** Gives the elements of the page the store's colours. */
export function colourElements(): void {
  const { color_scheme } = sdkNamespace().utils ?? {};
  (color_scheme as { updateFromConfig(scheme?: ColourScheme): unknown } | undefined)?.updateFromConfig(pageColours());
}

/** The widget is what the page is about: its elements get the store's colours, and their wishes go to it. */
export function takeOverPage({ commPrefix }: InlineWidget): void {
  colourElements();
  hearElements(commPrefix);
}

/** Puts an element of the shop into the widget. Its inputs wait on it until its code is there. */
export function addElement(widget: InlineWidget, tag: string, inputs: object = {}): HTMLElement {
  const element = Object.assign(document.createElement(`qz-elements.${tag}`), inputs);
  widget.element.append(element);
  setTimeout(() => {
    if (element.matches(':not(:defined)')) Logger.error(`There is no element "${tag}", or it could not be loaded`);
  }, PATIENCE_MS);
  return (widget.customElement = element);
}
