/**
 * Scripts for pages that are not ours: each is one self-contained classic file under a fixed name, because pages find,
 * name and reload it by that name. Output (without `.js`) and the file in `src/sdk/entries/` that it is made from.
 */
export const CLASSIC_SCRIPTS: Readonly<Record<string, string>> = {
  'scripts/ostrel-widget-header.min': 'vorn-net',
};
