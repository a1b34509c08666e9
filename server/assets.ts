import type { Request } from 'express';

/**
 * Stands for this server's own address in the sample records. It is known only when a request arrives: tests start
 * the platform on any free port, and a merchant's page on another origin needs whole addresses.
 */
export const ASSETS = 'sample-assets:';

export const ownAddress = (request: Request): string => `${request.protocol}://${request.get('host') ?? 'localhost'}`;

/** JSON of a sample record, with this server's address in its links. */
export const jsonWithAddresses = (value: unknown, address: string): string =>
  (JSON.stringify(value) ?? 'null').replaceAll(ASSETS, address);
