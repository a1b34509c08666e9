/* What the widgets on merchants' pages stand on. */
export { installPageLayer } from './loader/page-layer';
export { getOurServer, scriptData } from './loader/widget-host';
export { noAnswer, remoteFunctions, type RemoteHandler } from './messaging';
export type { WidgetFrame } from './messaging/frames';
export { sdkNamespace } from './namespace';
export { publishObjectLayer } from './rest-client/objects/object-layer';
export { getTimePassed, isGoogleBot, isUnderOstrelHosting, isUnderOstrelServerless } from './utilities/environment';
export { error_log, log } from './utilities/values';
