/*
 * Serves the store's written pages and its blog posts through one route builder, which differs
 * only in kind and path. The text is rendered inside the live element, which also gets the slug to
 * work with.
 */
import { CONTENT_PAGES } from '../content/written-pages';
import { liveElement } from '../pages/elements';
import { heading, html, rawHtml } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';

/** Pages and blog posts lie at their own addresses, under the names that the store gave them. */
const writtenPages = (kind: 'pages' | 'blog_posts', path: string, names: readonly string[]): PageRoute => ({
  paths: [`${path}/:slug`],
  samples: names.map((name) => `${path}/${name}`),
  page: ({ params, storeId }) => {
    // Kind and slug must both match, so a post does not open under /pages, and a page and a post
    // may share a slug.
    const written = CONTENT_PAGES.find((page) => page.kind === kind && page.page_slug === params['slug']);
    if (!written) return missingPage('This page is gone', 'Back to the store', '/');
    return {
      title: written.page_title,
      main: html`<div class="store-prose">
        ${heading(written.page_title)}
        ${liveElement(
          'consumer-page',
          {
            merchantId: storeId,
            pageId: 'use_slug',
            pageSlug: written.page_slug,
            isBlogPost: kind === 'blog_posts' || undefined,
          },
          rawHtml(written.html_container.html_content),
        )}
      </div>`,
    };
  },
});

/**
 * The names are only samples for the route; other slugs in CONTENT_PAGES open as well.
 */
export const writtenPagePages: readonly PageRoute[] = [
  writtenPages('pages', '/pages', ['about-us', 'winter-list']),
  writtenPages('blog_posts', '/blog', ['how-cold-is-cold']),
];
