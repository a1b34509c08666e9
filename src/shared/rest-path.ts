export interface EntityReference {
  readonly id: string | number;
  readonly type: string;
  readonly name?: string;
}

/** A piece that may stand in a path as it is, because it was built from checked segments. */
class PathPiece {
  constructor(private readonly text: string) {}

  toString(): string {
    return this.text;
  }
}

/**
 * A step to another place. With it a text from outside would reach another call with the visitor's cookies. Browsers
 * take encoded dots for plain ones, and many servers do so with slashes.
 */
const STEP = /(^|[\\/]|%2f|%5c)(\.|%2e){1,2}([\\/]|%2f|%5c|$)/i;

export const leadsElsewhere = (path: string): boolean => STEP.test(path);

/** One segment of a path. Ids come from page addresses and server records. */
function pathSegment(value: unknown): string {
  const text = value == null ? '' : String(value);
  if (!text || leadsElsewhere(text)) throw new TypeError(`"${text}" can't be part of a request's path`);
  return encodeURIComponent(text);
}

/** Builds a path relative to the REST root: restPath`merchants/${id}/product/${product}/offers.json`. */
export function restPath(texts: TemplateStringsArray, ...values: unknown[]): string {
  return texts.reduce((path, text, index) => {
    const value = values[index - 1];
    return path + (value instanceof PathPiece ? value.toString() : pathSegment(value)) + text;
  });
}

/** The beginning of every path that belongs to an entity, to be inserted into `restPath`. */
export function entityPath(entity: EntityReference): PathPiece {
  return new PathPiece(`${pathSegment(`${entity.type}s`)}/${pathSegment(entity.id)}`);
}

/** An entity as the server reads it in parameters. */
export function entityText(entity: EntityReference): string {
  return `${entity.id}_${entity.type}`;
}
