declare const __OSTREL_VERSION__: string | undefined;

/** Stands in the addresses of the widget host's files, so that browsers may keep them and still see a new build. */
export const buildVersion = typeof __OSTREL_VERSION__ === 'undefined' ? 'sources' : __OSTREL_VERSION__;
