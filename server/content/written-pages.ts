/*
 * Holds the store's written pages and blog posts as records made once, when the module loads. page
 * gives each the same shape, which the content calls search by kind together with id or slug. The
 * contents are strings of markup; a button's action goes into them through encoded, as JSON in
 * base64, which has no quotes that could end the attribute. About-us also embeds a live viewer fed
 * with the INSTAGRAM record.
 */
import { ASSETS } from '../assets';
import { liveElement } from '../pages/elements';
import { LAID_OUT, PASTED } from './pasted';

/** The form in which the store's markup carries what a button does. */
export const encoded = (record: object): string => Buffer.from(JSON.stringify(record)).toString('base64');

/**
 * The product is a file name without its ending: 6102 becomes /pictures/products/6102.svg under
 * ASSETS.
 */
const post = (product: string, caption: string) => ({
  media_url: `${ASSETS}/pictures/products/${product}.svg`,
  caption,
});

/** One post has been taken back since. */
const INSTAGRAM = {
  profile_picture_url: `${ASSETS}/pictures/brands/mark.svg`,
  biography: 'Pellworth Cellars, Ellery Harbor. What we opened this week.',
  instagram_posts: [
    post('6102', 'A pinot noir for a rainy Sunday'),
    post('6101', 'The last case of the summer'),
    post('lost', 'Taken back'),
    post('6211', 'Low tide, high spirits'),
    post('6304', 'Somebody asked for cider'),
    post('6103', 'Opened for a birthday'),
    post('6402', 'Wrapped, and gone within the hour'),
    post('6104', 'Monday'),
  ],
};

/** Pages that the store's people wrote. */
const page = (kind: 'pages' | 'blog_posts', id: string, slug: string, title: string, content: string) => ({
  kind,
  id,
  page_slug: slug,
  page_title: title,
  html_container: { html_content: content },
});

/**
 * The slug home must stay among the pages, since the active_page call looks for it by name.
 * Lookups take the first match, so an id or slug used twice within a kind would hide the later
 * entry; a page and a blog post may share one.
 */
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
    `<p style="font-size: 1.125rem">We began in 1984 with one counter on Harbor Street and a rule: nobody sells what they haven’t tasted.</p>
    <p>Today there are three of us, one cellar below, and a table at the back where a bottle is always open. Come by on a Thursday, or write to us what you cook.</p>
    <p><button class="store-button" qz-action-data="${encoded({ action: 'openURL', params: { url: '/events' } })}">Taste with us</button></p>
    <h2>On Instagram</h2>
    ${liveElement('instagram-viewer', { instagramData: INSTAGRAM }).text}`,
  ),
  page(
    'pages',
    '503',
    'winter-list',
    'Our winter list',
    `<p>From Friday on, in all three stores.</p>${PASTED}<p>Prices hold until the first warm day.</p>${LAID_OUT}<p>See you at the table.</p>`,
  ),
  page(
    'blog_posts',
    '511',
    'how-cold-is-cold',
    'How cold is cold?',
    `<p>Most reds like twenty minutes in the fridge. Most whites like twenty minutes out of it.</p>
    <p>That is all you need to know. If you want a number: 60 °F for a red that has something to say, 50 °F for a white that has, and as cold as it gets for everything that you drink on a boat.</p>
    <p><a href="/shop?category=wine">Find something to chill</a></p>`,
  ),
] as const;
