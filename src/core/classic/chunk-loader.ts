/**
 * Loads the component build's chunks as classic scripts, for pages from local files, where browsers refuse modules. The
 * build writes each chunk a second time so that it hands itself in through `System.register`.
 */
type Members = Record<string, unknown>;
type Reader = (members: Members) => void;
type Publish = (name: string | Members, value?: unknown) => unknown;
interface Surroundings {
  readonly import: (path: string) => Promise<Members>;
  readonly meta: { readonly url: string };
}
interface Body {
  readonly setters?: readonly (Reader | null)[];
  readonly execute?: () => void;
}
type Declare = (publish: Publish, surroundings: Surroundings) => Body;

class Chunk {
  private readonly members: Members = {};
  /** Those who import from it: a member may change after they have read it. */
  private readonly readers: Reader[] = [];
  private needs: readonly string[] = [];
  private declare?: Declare;
  private execute?: () => void;
  private hasArrived!: () => void;
  fail!: (failure: Error) => void;
  private readonly arrival = new Promise<void>((resolve, reject) => {
    this.hasArrived = resolve;
    this.fail = reject;
  });

  constructor(private readonly url: string) {}

  arrive(paths: readonly string[], declare: Declare): void {
    this.needs = paths.map((path) => this.absolute(path));
    this.declare = declare;
    this.hasArrived();
  }

  /** Waits for everything that it imports, directly or not. Chunks may import each other. */
  async complete(seen = new Set<string>()): Promise<void> {
    if (seen.has(this.url)) return;
    seen.add(this.url);
    await this.arrival;
    await Promise.all(this.needs.map((need) => request(need).complete(seen)));
  }

  run(): Members {
    this.connect();
    this.executeOnce();
    return this.members;
  }

  /** Functions can be called across chunks before any of them has run. */
  private connect(): void {
    const declare = this.declare;
    if (!declare) return;
    this.declare = undefined;
    const { setters, execute } = declare((name, value) => this.publish(name, value), {
      import: (path) => open(this.absolute(path)),
      meta: { url: this.url },
    });
    this.execute = execute;
    this.needs.forEach((url, place) => {
      const needed = request(url);
      needed.connect();
      const read = setters?.[place];
      if (!read) return;
      needed.readers.push(read);
      read(needed.members);
    });
  }

  private executeOnce(): void {
    const { execute, needs } = this;
    if (!execute) return;
    this.execute = undefined;
    for (const need of needs) request(need).executeOnce();
    execute();
  }

  private publish(name: string | Members, value: unknown): unknown {
    Object.assign(this.members, typeof name === 'string' ? { [name]: value } : name);
    for (const read of this.readers) read(this.members);
    return value;
  }

  private absolute(path: string): string {
    return new URL(path, this.url).href;
  }
}

const chunks = new Map<string, Chunk>();

function chunkAt(url: string): Chunk {
  const chunk = chunks.get(url) ?? new Chunk(url);
  chunks.set(url, chunk);
  return chunk;
}

function request(url: string): Chunk {
  const known = chunks.get(url);
  if (known) return known;
  const chunk = chunkAt(url);
  const script = document.createElement('script');
  script.src = url;
  script.onerror = () => {
    // The next one who needs it tries again.
    chunks.delete(url);
    chunk.fail(new Error(`${url} could not be loaded`));
  };
  document.head.append(script);
  return chunk;
}

async function open(url: string): Promise<Members> {
  await request(url).complete();
  return request(url).run();
}

/** A chunk that shares a file with others comes under its own name. It runs when it is needed. */
function register(name: string, paths: readonly string[], declare: Declare): void;
function register(paths: readonly string[], declare: Declare): void;
function register(...given: [string, readonly string[], Declare] | [readonly string[], Declare]): void {
  const { src } = document.currentScript as HTMLScriptElement;
  if (given.length === 3) return chunkAt(new URL(given[0], src).href).arrive(given[1], given[2]);
  const isFromPage = !chunks.has(src);
  const chunk = chunkAt(src);
  chunk.arrive(...given);
  // The page's own script runs at once, as every script does. It imports nothing that is not in its file.
  if (isFromPage) chunk.run();
}

window.ostrelHasLocalFiles = true;
Object.assign(window, { System: { register } });
