import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { PlatformSettings } from './settings';

export interface Listening {
  readonly address: string;
  close(): Promise<void>;
}

/** Opens a site under the platform's host name. Port 0 takes any free one. */
export const listen = async (server: Server, port: number, settings: PlatformSettings): Promise<Listening> => {
  await new Promise<void>((done, fail) => {
    server.once('error', fail);
    server.listen(port, settings.bindAddress, done);
  });
  return {
    address: `http://${settings.host}:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise<void>((done) => {
        server.close(() => done());
        server.closeAllConnections();
      }),
  };
};
