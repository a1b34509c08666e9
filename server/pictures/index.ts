/*
 * Serves the drawings over HTTP and keeps each finished one in memory for as long as the router
 * lives. A request is looked up there first, then drawn by folder and name, and answered with 404
 * if nothing comes of it.
 */
import { Router } from 'express';
import { productPicture } from '../art';
import { bannerPicture, brandMark } from './drawings';
import { pictureNamed } from '../products/shelf';

/** Drawn pictures. Every size has the same drawing, since it scales. */
export const pictureRoutes = (): Router => {
  const router = Router();
  const drawings = new Map<string, string | undefined>();

  const drawn = (folder: string, name: string): string | undefined => {
    if (folder === 'banners') return bannerPicture(name);
    if (folder === 'brands') return brandMark(name);
    const spec = pictureNamed(name);
    return spec && productPicture(spec);
  };

  router.get('/:folder/:file', (request, response) => {
    const { folder, file } = request.params;
    const name = file.replace(/\.svg$/, '');
    // Folders other than these two are sizes of product pictures and share one entry. The prefix
    // keeps a banner and a brand of the same name apart.
    const key = ['banners', 'brands'].includes(folder) ? `${folder}/${name}` : name;
    const drawing = drawings.get(key) ?? drawn(folder, name);
    if (!drawing) {
      response.sendStatus(404);
      return;
    }
    drawings.set(key, drawing);
    response.type('svg').set('Cache-Control', 'public, max-age=3600').send(drawing);
  });
  return router;
};
