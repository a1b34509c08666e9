import type { Params } from './state';

interface QueryName {
  readonly name: string;
  readonly isRecord: boolean;
}

const textOf = (value: unknown): string =>
  value == null ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value);

/** What anybody may have typed into an address. */
function recordFrom(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Browsers encode some signs of what a page writes into the hash, and leave a lone percent sign as it is. */
const decoded = (text: string): string =>
  text.replace(/(%[\da-f]{2})+/gi, (signs) => {
    try {
      return decodeURIComponent(signs);
    } catch {
      return signs;
    }
  });

/** The address pattern of a state, such as `/item/:id?from&{query:json}`, read and written. */
export class StateAddress {
  private readonly path: string;
  private readonly query: readonly QueryName[];
  private readonly names: readonly string[];
  private readonly expression: RegExp;

  constructor(url: string) {
    const [path = '', query = ''] = url.split('?', 2);
    this.path = path;
    this.names = [...path.matchAll(/:(\w+)/g)].map(([, name]) => name!);
    this.query = [...query.matchAll(/(\w+)(?::(\w+))?/g)].map(([, name, type]) => ({
      name: name!,
      isRecord: type === 'json',
    }));
    this.expression = new RegExp(`^${path.replace(/[.*+^$()|[\]\\]/g, '\\$&').replace(/:\w+/g, '([^/]*)')}/?$`);
  }

  get parameterNames(): string[] {
    return [...this.names, ...this.query.map(({ name }) => name)];
  }

  /** The parameters in an address, or nothing when it is another state's. */
  read(address: string): Params | undefined {
    const [path = '', search = ''] = address.split(/\?(.*)/s, 2);
    const found = this.expression.exec(path);
    if (!found) return undefined;
    const given = new URLSearchParams(search);
    // Pages write a record as it is, with whatever `&` and `+` it holds, at the end or before one other parameter.
    const record = (name: string) => {
      const text = search.slice(search.indexOf(`${name}=`) + name.length + 1);
      const ends = this.query.map((other) => text.lastIndexOf(`&${other.name}=`)).filter((end) => end >= 0);
      const records = [text.length, ...ends].map((end) => recordFrom(decoded(text.slice(0, end))));
      return records.find((found) => found !== undefined) ?? recordFrom(given.get(name)!);
    };
    const inPath = this.names.map((name, place) => [name, decoded(found[place + 1] ?? '')]);
    const inQuery = this.query
      .filter(({ name }) => given.has(name))
      .map(({ name, isRecord }) => [name, isRecord ? record(name) : given.get(name)]);
    return Object.fromEntries([...inPath, ...inQuery]) as Params;
  }

  write(params: Params): string {
    const path = this.path.replace(/:(\w+)/g, (_, name: string) => encodeURIComponent(textOf(params[name])));
    const query = this.query
      .filter(({ name }) => textOf(params[name]))
      .map(({ name }) => `${name}=${encodeURIComponent(textOf(params[name]))}`);
    return query.length ? `${path}?${query.join('&')}` : path;
  }
}
