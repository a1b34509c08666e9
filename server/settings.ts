import { resolve } from 'node:path';

/** Everything that the stand-in platform lets its user choose. Each has an environment variable and a default. */
export interface PlatformSettings {
  /** Port of the hosted storefront and the REST server; 0 takes any free one. */
  readonly port: number;
  /** Port of the merchant's own web site, by default the next one; 0 takes any free one. */
  readonly merchantPort: number;
  /** Name under which browsers reach both ports. One name for both keeps them one site, so that cookies flow. */
  readonly host: string;
  /** Origins of further web sites that may sell from here, beside the sample merchant's. */
  readonly embeddingSites: readonly string[];
  /** Network address to listen on; this machine only, unless somebody chooses otherwise. */
  readonly bindAddress: string;
  /** Password of all sample accounts. */
  readonly samplePassword: string;
  /** Milliseconds that every REST answer waits, to see how the store feels on a slow line. */
  readonly answerDelay: number;
  /** Serve the client from its sources with instant reload, in place of the built files. */
  readonly dev: boolean;
  /** Folder of the built client. */
  readonly clientFolder: string;
}

const numberFrom = (text: string | undefined, fallback: number): number => {
  const value = Number(text);
  return text === undefined || text.trim() === '' || !Number.isFinite(value) || value < 0 ? fallback : value;
};

export const settingsFrom = (
  environment: Record<string, string | undefined> = {},
  flags: readonly string[] = [],
): PlatformSettings => {
  const port = numberFrom(environment['PORT'], 4300);
  return {
    port,
    merchantPort: numberFrom(environment['MERCHANT_PORT'], port === 0 ? 0 : port + 1),
    host: environment['HOST_NAME'] || 'localhost',
    embeddingSites: environment['EMBEDDING_SITES']?.split(/[\s,]+/).filter(Boolean) ?? [],
    bindAddress: environment['BIND_ADDRESS'] || '127.0.0.1',
    samplePassword: environment['SAMPLE_PASSWORD'] || 'corkscrew-21',
    answerDelay: numberFrom(environment['ANSWER_DELAY'], 0),
    dev: flags.includes('--dev'),
    clientFolder: resolve(environment['CLIENT_FOLDER'] || 'dist'),
  };
};
