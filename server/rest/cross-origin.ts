import type { RequestHandler } from 'express';
import type { Platform } from '../app';

/**
 * Lets the sample sites on other ports of this machine call with cookies, and nobody else: a web page from outside
 * must not read what a visitor of the sample store sees.
 */
export const shareWithOwnSites =
  (platform: Platform): RequestHandler =>
  (request, response, next) => {
    const origin = request.get('origin');
    const host = origin && URL.canParse(origin) ? new URL(origin).hostname : '';
    if (origin && [platform.settings.host, 'localhost', '127.0.0.1'].includes(host)) {
      response.set({
        'Access-Control-Allow-Origin': origin,
        'Access-Control-Allow-Credentials': 'true',
        'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
        'Access-Control-Allow-Headers': request.get('access-control-request-headers') ?? 'Content-Type',
      });
    }
    response.vary('Origin');
    if (request.method === 'OPTIONS') response.sendStatus(204);
    else next();
  };
