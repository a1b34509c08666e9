/** Rows as the server's export answers give them: lists of cells, or records whose keys become the header. */
export type CsvRows = readonly unknown[];

/** What a spreadsheet would run as a formula when it opens the file. An amount below zero is none. */
const FORMULA = /^(?!-?\$?[\d,]+(\.\d+)?$)[=+\-@\t\r]/;

/** By it, spreadsheets know that the file holds more than plain letters. */
const BYTE_ORDER_MARK = '\ufeff';

/** All that any of the records has: the kit itself looks at the first one only. */
const columnsOf = (rows: CsvRows): string[] | undefined =>
  rows.some(Array.isArray) ? undefined : [...new Set(rows.flatMap((row) => Object.keys(row as object)))];

export const CsvUtil = {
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
