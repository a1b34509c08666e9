import { sdkNamespace } from '../sdk';
import { BaseWidget } from './base/base-widget';

const WIDGETS = { BaseWidget };

/** Puts the widgets on the page. Loaded twice, the first ones stay: they know what stands on the page already. */
export function publishWidgets(): void {
  const namespace = sdkNamespace();
  if (!namespace['BaseWidget']) Object.assign(namespace, WIDGETS);
}
