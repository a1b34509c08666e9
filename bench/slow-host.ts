import { execFileSync } from 'node:child_process';
import { X509Certificate, createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createSecureServer } from 'node:http2';
import { request as ask } from 'node:http';
import { connect, createServer, type AddressInfo, type Server, type Socket } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import type { RunningPlatform } from '../server/app';

/** Half of the time that a question and its answer take. */
const WAY_MS = 75;
/** 1.6 Mbit/s. */
const BYTES_PER_MS = 200;
/** What fits on the line at once. */
const PIECE = 8 * 1024;

/** Bytes on a poor phone line: all connections share its breadth, and each piece takes its time. */
class Line {
  private free = 0;

  async carry(from: Socket, to: Socket): Promise<void> {
    let delivered = Promise.resolve();
    try {
      for await (const data of from as AsyncIterable<Buffer>) {
        for (let start = 0; start < data.length; start += PIECE) {
          const piece = data.subarray(start, start + PIECE);
          this.free = Math.max(this.free, performance.now()) + piece.length / BYTES_PER_MS;
          const arrival = this.free + WAY_MS;
          delivered = delivered.then(async () => {
            await pause(Math.max(0, arrival - performance.now()));
            to.write(piece);
          });
          // Senders notice when the line is full.
          await pause(Math.max(0, this.free - performance.now()));
        }
      }
    } catch {
      // Browsers drop connections when a page is left.
    }
    await delivered;
    to.end();
  }
}

export interface SlowHost {
  /** The shop. */
  readonly address: string;
  /** A merchant's page, on another domain. */
  readonly merchantPage: string;
  close(): void;
}

const listen = async (server: Server): Promise<number> => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  return (server.address() as AddressInfo).port;
};

export interface Certificate {
  readonly key: Buffer;
  readonly cert: Buffer;
  /** By which a browser is told to trust it. */
  readonly fingerprint: string;
}

/** A certificate that only this run has. */
export function writeCertificate(folder: string): Certificate {
  const [key, cert] = [`${folder}/key.pem`, `${folder}/certificate.pem`];
  const kind = ['-newkey', 'ec', '-pkeyopt', 'ec_paramgen_curve:prime256v1', '-nodes', '-subj', '/CN=localhost'];
  execFileSync('openssl', ['req', '-x509', ...kind, '-keyout', key, '-out', cert], { stdio: 'pipe' });
  const text = readFileSync(cert);
  const publicKey = new X509Certificate(text).publicKey.export({ type: 'spki', format: 'der' });
  return { key: readFileSync(key), cert: text, fingerprint: createHash('sha256').update(publicKey).digest('base64') };
}

/** Puts a platform behind HTTP/2 at the end of a poor phone line, with a merchant's page beside it. */
export async function openSlowHost(
  { platform, address }: RunningPlatform,
  certificate: Certificate,
  merchantPage: (shop: string) => string,
): Promise<SlowHost> {
  const { port } = new URL(address);
  let shop = '';
  const secure = createSecureServer(certificate, (request, response) => {
    const host = request.headers[':authority']!;
    if (request.url === '/merchant') {
      response.setHeader('Content-Type', 'text/html');
      response.end(merchantPage(shop));
      return;
    }
    const named = Object.entries(request.headers).filter(([name]) => !name.startsWith(':'));
    const headers = { ...Object.fromEntries(named), host, 'x-forwarded-proto': 'https' };
    const question = ask({ port, method: request.method, path: request.url, headers }, (answer) => {
      // These speak of the connection, which the next line doesn't share.
      const { connection: _, 'keep-alive': __, 'transfer-encoding': ___, ...rest } = answer.headers;
      response.writeHead(answer.statusCode!, rest);
      answer.pipe(response);
    });
    question.on('error', () => response.stream.destroy());
    request.pipe(question);
  });
  const securePort = await listen(secure as unknown as Server);

  const [up, down] = [new Line(), new Line()];
  const sockets = new Set<Socket>();
  const slow = createServer((browser) => {
    const server = connect(securePort, '127.0.0.1');
    for (const socket of [browser, server]) {
      sockets.add(socket);
      socket.setNoDelay();
      socket.on('error', () => socket.destroy());
      socket.on('close', () => sockets.delete(socket));
    }
    void up.carry(browser, server);
    void down.carry(server, browser);
  });
  const slowPort = await listen(slow);
  shop = `https://localhost:${slowPort}`;
  const merchant = `https://127.0.0.1:${slowPort}`;
  platform.embeddingSites.push(merchant);
  return {
    address: shop,
    merchantPage: `${merchant}/merchant`,
    close: () => {
      for (const socket of sockets) socket.destroy();
      slow.close();
      secure.close();
    },
  };
}
