/** Rows as the server's export answers give them: lists of cells, or records whose keys become the header. */
export type CsvRows = readonly unknown[];

export const CsvUtil = {
  async convertToCsv(rows: CsvRows): Promise<string> {
    const { unparse } = await import('papaparse');
    return unparse([...rows]);
  },

  /** Offers the rows as a file to save. */
  async downloadCsv({ data, fileName }: { data: CsvRows; fileName: string }): Promise<void> {
    const file = new Blob([await CsvUtil.convertToCsv(data)], { type: 'text/csv' });
    const link = document.createElement('a');
    link.href = URL.createObjectURL(file);
    link.download = fileName;
    document.body.append(link);
    link.click();
    link.remove();
    URL.revokeObjectURL(link.href);
  },
};
