/*
 * Answers the addresses of a maps service with one invented drawing: as a bare SVG for static
 * maps, and inside a small page for embedded maps and links. The place asked for changes the
 * heading of a page but not the streets. Static maps take their size and the letter on the marker
 * from the query. Requests are checked in the routes, before anything is drawn.
 */
import { Router, type Response } from 'express';
import { html, rawHtml, type Html } from '../pages/html';
import { STREETS } from './streets';

/** Invented streets with a marker in the middle. */
const picture = (width: number, height: number, label = ''): Html =>
  html`<svg
    xmlns="http://www.w3.org/2000/svg"
    width="${width}"
    height="${height}"
    viewBox="0 0 ${width} ${height}"
    preserveAspectRatio="xMidYMid slice"
  >
    <defs>
      <pattern id="streets" width="${STREETS.size}" height="${STREETS.size}" patternUnits="userSpaceOnUse">
        ${rawHtml(STREETS.drawing)}
      </pattern>
    </defs>
    <rect width="100%" height="100%" fill="url(#streets)" />
    <g transform="translate(${width / 2} ${height / 2})">
      <path d="M0 0S-13-13-13-23a13 13 0 0 1 26 0C13-13 0 0 0 0Z" fill="#ea4335" stroke="#b31412" />
      <text y="-18" text-anchor="middle" font-family="sans-serif" font-weight="600" font-size="14">${label}</text>
    </g>
  </svg>`;

const page = (response: Response, title: string, main: Html): void =>
  void response.type('html').send(
    html`<!doctype html>
      <html lang="en">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width" />
          <title>${title}</title>
          <style>
            body {
              margin: 0;
              font:
                16px/1.5 system-ui,
                sans-serif;
            }
            svg {
              display: block;
              width: 100%;
              height: 100vh;
            }
            h1 {
              position: absolute;
              top: 10px;
              left: 10px;
              margin: 0;
              padding: 8px 12px;
              background: #fff;
              box-shadow: 0 1px 4px #0004;
              font-size: 16px;
            }
          </style>
        </head>
        <body>
          ${main}
        </body>
      </html>`.text,
  );

const showPlace = (response: Response, name: string): void =>
  page(
    response,
    name,
    html`<h1>${name}</h1>
      ${picture(800, 600)}`,
  );

/** The pages and pictures of the maps service. Like the real one, it refuses addresses that lack something. */
export const mapPages = (): Router => {
  // The paths are relative: the router of the outside services mounts this one under "/maps".
  const router = Router();
  router.get('/api/staticmap', ({ query }, response) => {
    const { size, center, markers = '' } = query as Record<string, string | undefined>;
    // "600x300" gives 600 and 300. A missing size gives 0 and undefined, and "600" alone has no
    // height, so both are refused below.
    const [width, height] = (size ?? '').split('x').map(Number);
    // The center must be two numbers with a bare comma, such as "41.04,-73.87". The name of a town
    // or a space after the comma is refused.
    if (!width || !height || !/^-?[\d.]+,-?[\d.]+$/.test(center ?? '')) {
      response.status(400).type('text').send('Invalid request: size and center are needed.');
      return;
    }
    // Takes the first character after "label:", so "color:red|label:A" puts an A on the marker.
    // Without a label the marker stays blank.
    response.type('svg').send(picture(width, height, /label:(\w)/.exec(markers)?.[1]).text);
  });
  router.get('/embed/v1/place', ({ query }, response) => {
    // A q given twice arrives as an array and is refused like an empty one.
    if (typeof query['q'] === 'string' && query['q']) showPlace(response, query['q']);
    else response.status(400).type('text').send('Invalid request: q is needed.');
  });
  // The address is one segment of the path, which Express has already decoded.
  router.get('/place/:address', ({ params }, response) => showPlace(response, params.address));
  router.get('/', ({ query }, response) => showPlace(response, String(query['q'])));
  router.get('/search', ({ query }, response) => showPlace(response, `The way to ${String(query['query'])}`));
  return router;
};
