/**
 * Scripts for pages that are not ours: each is one self-contained classic file under a fixed name, because pages find,
 * name and reload it by that name. Output (without `.js`) and the file in `src/sdk/entries/` that it is made from.
 */
export const CLASSIC_SCRIPTS: Readonly<Record<string, string>> = {
  'ostrel-widget': 'ostrel-widget',
  'ostrel-widget.min': 'ostrel-widget',
  'ostrel-widget-bundle': 'ostrel-widget-bundle',
  'ostrel-widget-bundle.min': 'ostrel-widget-bundle',
  'scripts/widget_iframe_bundle': 'widget-iframe-bundle',
  'scripts/ostrel-widget-header.min': 'vorn-net',
};

/** What the frames of containers run. The inner frame loads it ahead, as far as it ships. */
export const PRELOADED_SCRIPTS = [
  'scripts/ostrel-widget-header.min',
  'scripts/bower_basic',
  'scripts/store_front_bundle',
].filter((script) => Object.hasOwn(CLASSIC_SCRIPTS, script));

/** Style sheets under fixed names, and the files in `src/sdk/style/` that they are made from. */
export const WIDGET_STYLES: Readonly<Record<string, string>> = {
  'styles/widget_loader': 'widget-loader',
  'styles/animations': 'animations',
};

/** A page that other sites show in a frame. */
export interface WidgetPage {
  readonly bodyId: string;
  /** In the order in which they run. */
  readonly scripts: readonly string[];
}

/** Pages of the widget host by their name. */
export const WIDGET_PAGES: Readonly<Record<string, WidgetPage>> = {
  widget_iframe: { bodyId: 'ostrel-widget-body', scripts: ['scripts/widget_iframe_bundle.js'] },
};
