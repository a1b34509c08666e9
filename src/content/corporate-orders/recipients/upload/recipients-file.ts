import { sizeProblem } from '../../../../kit/forms/read-document';
import { CsvUtil, type CsvRow } from '../../../../kit/utilities/csv-util';

/** In the order in which the customer is told of them. */
export const COLUMNS = ['name', 'email', 'phone_number', 'address', 'gift_note'] as const;

type Column = (typeof COLUMNS)[number];

/** A row as the server takes it, the whole address in one text. Columns that the file lacks are absent. */
export type FileRecipient = Readonly<Partial<Record<Column, string>>>;

/** Either has members: nothing of a file with a mistake in it may be sent. */
export interface RecipientsFile {
  readonly recipients: readonly FileRecipient[];
  readonly mistakes: readonly string[];
}

const LARGEST_MB = 2;

/** How the files of spreadsheet programs begin, newer and older ones. */
const SPREADSHEETS = ['504b', 'd0cf11e0'];

/** More of them are the same mistake in each row. */
const ROWS_NAMED = 50;

/** Without them nothing can be delivered. */
const NEEDED = ['name', 'address'] as const;

/** "phone_number" as it stands in the sample file, "Phone Number" as it stands in the dialog. */
export const columnTitle = (column: string): string =>
  column.replace('_', ' ').replace(/\b[a-z]/g, (letter) => letter.toUpperCase());

const columnOf = (heading: string): string =>
  heading
    .trim()
    .toLowerCase()
    .replace(/[\s_]+/g, '_');

const refused = (...mistakes: string[]): RecipientsFile => ({ recipients: [], mistakes });

/** "Unicode text" of spreadsheet programs has two bytes for each letter. Files begin with a mark, or a heading. */
function wideEncodingOf(bytes: ArrayBuffer): string | undefined {
  const [first, second] = new Uint8Array(bytes);
  if (second === 0 || (first === 0xff && second === 0xfe)) return 'utf-16le';
  return first === 0 || (first === 0xfe && second === 0xff) ? 'utf-16be' : undefined;
}

function textOf(bytes: ArrayBuffer): string {
  const wide = wideEncodingOf(bytes);
  if (wide) return new TextDecoder(wide).decode(bytes);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    // Older programs don't write Unicode.
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

const isSpreadsheet = (bytes: ArrayBuffer): boolean => {
  const start = [...new Uint8Array(bytes.slice(0, 4))].map((byte) => byte.toString(16).padStart(2, '0')).join('');
  return SPREADSHEETS.some((signature) => start.startsWith(signature));
};

function mistakeOf({ cells, isBroken }: CsvRow, headings: readonly string[]): string {
  if (isBroken) return 'a quotation mark is missing, or there is one too many.';
  if (cells.length > headings.length) {
    return 'more cells than headings. An address or a note with commas needs quotation marks around it.';
  }
  // Spreadsheets leave out the last cells of a row where they are empty.
  const missing = NEEDED.filter((column) => !cells[headings.indexOf(column)]?.trim());
  return missing.length ? `no ${missing.join(' and no ')}.` : '';
}

/** Each mistake once, with all rows in which it was made. */
function mistakesIn(rows: readonly CsvRow[], headings: readonly string[]): string[] {
  const found = new Map<string, number[]>();
  for (const row of rows) {
    const mistake = mistakeOf(row, headings);
    const numbers = found.get(mistake) ?? [];
    numbers.push(row.number);
    if (mistake) found.set(mistake, numbers);
  }
  return [...found].map(([mistake, numbers]) => {
    const others = numbers.length - ROWS_NAMED;
    const named = numbers.slice(0, ROWS_NAMED).join(', ') + (others > 0 ? ` and ${others} more` : '');
    return `${numbers.length === 1 ? 'Row' : 'Rows'} ${named}: ${mistake}`;
  });
}

const recipientFrom = ({ cells }: CsvRow, headings: readonly string[]): FileRecipient =>
  Object.fromEntries(
    COLUMNS.filter((column) => headings.includes(column)).map((column) => [column, cells[headings.indexOf(column)]]),
  );

/** Reads what the customer has chosen, and names each mistake with its row. */
export async function readRecipients(file: File): Promise<RecipientsFile> {
  const tooLarge = sizeProblem(file, LARGEST_MB);
  if (tooLarge) return refused(tooLarge);
  const bytes = await file.arrayBuffer();
  if (isSpreadsheet(bytes)) {
    return refused(
      'This is a spreadsheet. Save it as CSV first (“Save as” or “Download” there), then choose that file.',
    );
  }
  const [first, ...rows] = await CsvUtil.parse(textOf(bytes));
  if (first?.isBroken) return refused(...mistakesIn([first], []));
  const headings = (first?.cells ?? []).map(columnOf);
  const lacking = NEEDED.filter((column) => !headings.includes(column)).map(columnTitle);
  if (lacking.length) {
    const are = lacking.length === 1 ? 'is' : 'are';
    return refused(`The first row has to name the columns. “${lacking.join('” and “')}” ${are} missing there.`);
  }
  const twice = COLUMNS.find((column) => headings.indexOf(column) !== headings.lastIndexOf(column));
  if (twice) return refused(`There are two columns “${columnTitle(twice)}”.`);
  if (!rows.length) return refused('There are no recipients in this file.');

  const mistakes = mistakesIn(rows, headings);
  return mistakes.length
    ? refused(...mistakes)
    : { recipients: rows.map((row) => recipientFrom(row, headings)), mistakes };
}
