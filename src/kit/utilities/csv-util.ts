/** Rows as the server's export answers give them: lists of cells, or records whose keys become the header. */
export type CsvRows = readonly unknown[];

/** What a spreadsheet would run as a formula when it opens the file. An amount below zero is none. */
const FORMULA = /^(?!-?\$?[\d,]+(\.\d+)?$)[=+\-@\t\r]/;

/** By it, spreadsheets know that the file holds more than plain letters. */
const BYTE_ORDER_MARK = '\ufeff';

/** All that any of the records has: the kit itself looks at the first one only, and refuses to write none. */
const columnsOf = (rows: CsvRows): string[] | undefined => {
  const columns = new Set(rows.some(Array.isArray) ? [] : rows.flatMap((row) => Object.keys(row as object)));
  return columns.size ? [...columns] : undefined;
};

export interface CsvRow {
  /** Counted as spreadsheets do, from 1. */
  readonly number: number;
  readonly cells: readonly string[];
  /** A quotation mark is missing or too many: nobody can tell its cells. */
  readonly isBroken?: boolean;
}

/** Each one costs another reading of the rest. */
const MOST_BROKEN_ROWS = 20;

const SEPARATORS = [',', ';', '\t'] as const;

/** Where numbers have decimal commas, spreadsheets separate cells by semicolons. The headings tell, which hold neither. */
function separatorOf(text: string): string {
  const [headings = ''] = /^.*[,;\t].*$/m.exec(text) ?? [];
  const count = (separator: string) => headings.split(separator).length;
  return SEPARATORS.reduce((best, other) => (count(other) > count(best) ? other : best));
}

export const CsvUtil = {
  /** The rows of a file, blank ones left out. After a broken row it goes on with the next line. */
  async parse(file: string): Promise<CsvRow[]> {
    const { parse } = await import('papaparse');
    const text = file.replace(/\r\n?/g, '\n');
    // Some spreadsheets say so in a line that is no row.
    const [hint, stated] = /^sep=(.)\n/i.exec(text) ?? [''];
    const delimiter = stated ?? separatorOf(text);
    const rows: CsvRow[] = [];
    let broken = 0;
    for (let rest = text.slice(hint.length); rest && broken < MOST_BROKEN_ROWS; broken++) {
      const { data, errors } = parse<string[]>(rest, { delimiter, newline: '\n' });
      const whole = data.slice(0, errors.find(({ type }) => type === 'Quotes')?.row);
      for (const cells of whole) rows.push({ number: rows.length + 1, cells });
      if (whole.length === data.length) break;
      rows.push({ number: rows.length + 1, cells: [], isBroken: true });
      const linesRead = whole.reduce((sum, cells) => sum + cells.join('').split('\n').length, 1);
      rest = rest.split('\n').slice(linesRead).join('\n');
    }
    return rows.filter(({ cells, isBroken }) => isBroken || cells.some((cell) => cell.trim()));
  },

  async convertToCsv(rows: CsvRows): Promise<string> {
    const { unparse } = await import('papaparse');
    return unparse([...rows], { escapeFormulae: FORMULA, columns: columnsOf(rows) });
  },

  /** Offers the rows as a file to save. */
  async downloadCsv({ data, fileName }: { data: CsvRows; fileName: string }): Promise<void> {
    const file = new Blob([BYTE_ORDER_MARK, await CsvUtil.convertToCsv(data)], { type: 'text/csv' });
    const link = document.createElement('a');
    link.href = URL.createObjectURL(file);
    link.download = fileName;
    document.body.append(link);
    link.click();
    link.remove();
    URL.revokeObjectURL(link.href);
  },
};
