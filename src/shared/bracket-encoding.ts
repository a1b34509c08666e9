export interface BracketOptions {
  /** What becomes of null: nothing at all, or its key with an empty value. */
  readonly nulls: 'skip' | 'empty';
}

/**
 * Query and form text with bracket keys, as the platform's server reads nested data: `ids[]=1&ids[]=2`,
 * `address[city]=X`, `items[0][price]=5`. Empty lists and records leave no trace.
 */
export function encodeBrackets(record: object | null | undefined, options: BracketOptions): string {
  const pairs: string[] = [];
  for (const [key, value] of Object.entries(record ?? {})) addPairs(pairs, key, value, options);
  return pairs.join('&');
}

function addPairs(pairs: string[], key: string, value: unknown, options: BracketOptions): void {
  if (Array.isArray(value)) {
    const list = key.replace(/\[\]$/, '');
    value.forEach((element: unknown, index) => {
      const nested = typeof element === 'object' && element !== null;
      addPairs(pairs, `${list}[${nested ? index : ''}]`, element, options);
    });
  } else if (value === null) {
    if (options.nulls === 'empty') pairs.push(`${encodeURIComponent(key)}=`);
  } else if (typeof value === 'object') {
    for (const [inner, member] of Object.entries(value)) addPairs(pairs, `${key}[${inner}]`, member, options);
  } else {
    const plain: unknown = typeof value === 'function' ? (value as () => unknown)() : value;
    pairs.push(`${encodeURIComponent(key)}=${encodeURIComponent(plain == null ? '' : String(plain))}`);
  }
}
