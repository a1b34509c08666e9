/** Pages that the store's people wrote. */
const page = (kind: 'pages' | 'blog_posts', id: string, slug: string, title: string, content: string) => ({
  kind,
  id,
  page_slug: slug,
  page_title: title,
  html_container: { html_content: content },
});

export const CONTENT_PAGES = [
  page(
    'pages',
    '501',
    'home',
    'Pellworth Cellars',
    '<h2>Good bottles from people who open them</h2><p>Three neighborhood stores, one cellar.</p>',
  ),
  page(
    'pages',
    '502',
    'about-us',
    'About us',
    '<h2>Since 1984</h2><p>We began with one counter on Harbor Street and a rule: nobody sells what they haven’t tasted.</p>',
  ),
  page(
    'blog_posts',
    '511',
    'how-cold-is-cold',
    'How cold is cold?',
    '<p>Most reds like twenty minutes in the fridge. Most whites like twenty minutes out of it.</p>',
  ),
] as const;
