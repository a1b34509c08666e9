/*
 * Checks readRecipients with files built in memory, from the bytes to the rows or the messages for
 * the customer. The first table holds files that are read in full, whatever their encoding,
 * separator or order of columns. The second holds files that are refused, each with the exact
 * mistakes or a telling part of them.
 */
import { expect, it } from 'vitest';
import { readRecipients } from './recipients-file';

const HEADINGS = 'name,email,phone_number,address,gift_note';
/**
 * The address has commas of its own, so it only stays one cell because of its quotation marks.
 */
const ADA = 'Ada,ada@pellworth.example,,"12 Weir Street, Ellery Harbor, NY 10988",Thanks';
/**
 * The phone number is empty text and not absent, because the file has a column for it.
 */
const adaSent = {
  name: 'Ada',
  email: 'ada@pellworth.example',
  phone_number: '',
  address: '12 Weir Street, Ellery Harbor, NY 10988',
  gift_note: 'Thanks',
};

const read = (content: BlobPart) => readRecipients(new File([content], 'recipients.csv'));
/**
 * Writes one byte for each letter. The "é" becomes a single e9, which is not valid UTF-8 before a
 * tab, so the reader has to fall back to windows-1252.
 */
const latin = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));
/**
 * An "n" becomes 6e 00, or 00 6e in the other order. Where no mark is written, the place of the
 * zero tells the reader which it is.
 */
const wide = (text: string, isLittleEndian = true) => {
  const view = new DataView(new ArrayBuffer(2 * text.length));
  [...text].forEach((letter, place) => view.setUint16(2 * place, letter.charCodeAt(0), isLittleEndian));
  return view.buffer;
};

it.each<[what: string, content: BlobPart, sent: readonly object[]]>([
  ['the columns of the sample file', `${HEADINGS}\n${ADA}\n`, [adaSent]],
  ['the headings as the dialog shows them', `Name,Email,Phone Number,ADDRESS,Gift Note\r\n${ADA}`, [adaSent]],
  [
    'columns in another order, with others between',
    'address,City code,name\n"1 Quay Row, NY",7,Ben',
    [{ name: 'Ben', address: '1 Quay Row, NY' }],
  ],
  [
    'rows that end with their last word, as spreadsheets write them',
    'name,address,email,gift_note\nAda,1 Quay Row,a@b.example,Thanks\nBen,3 Quay Row',
    [
      { name: 'Ada', address: '1 Quay Row', email: 'a@b.example', gift_note: 'Thanks' },
      { name: 'Ben', address: '3 Quay Row' },
    ],
  ],
  ['blank rows', `\n${HEADINGS}\n\n${ADA}\n,,,,\n , ,,,\n`, [adaSent]],
  [
    'semicolons, as a first line says',
    '\ufeffsep=;\r\nname;address\r\nJosé;3 Quay Row, Ellery Harbor, NY\r\n',
    [{ name: 'José', address: '3 Quay Row, Ellery Harbor, NY' }],
  ],
  [
    'the letters of older spreadsheets',
    latin('name\taddress\nJosé\t3 Quay Row'),
    [{ name: 'José', address: '3 Quay Row' }],
  ],
  [
    'two bytes for each letter, with a mark',
    wide('\ufeffname\taddress\r\nJosé\t3 Quay Row\r\n'),
    [{ name: 'José', address: '3 Quay Row' }],
  ],
  [
    'the same in the other order, without one',
    wide('name,address\nBen,3 Quay Row', false),
    [{ name: 'Ben', address: '3 Quay Row' }],
  ],
  [
    'a note of two lines with quotation marks',
    'name,address,gift_note\nBen,3 Quay Row,"Dear ""Benny"",\nall the best"',
    [{ name: 'Ben', address: '3 Quay Row', gift_note: 'Dear "Benny",\nall the best' }],
  ],
])('reads %s', async (_what, content, recipients) => {
  // toEqual passes over undefined members, and that is what a row gets for the cells it ends
  // before, as Ben's does without email and note.
  expect(await read(content)).toEqual({ recipients, mistakes: [] });
});

// In the last file the headings are row 1 and the first Ada is row 2. Equal mistakes share one
// message, as in rows 4 and 9, and the messages come in the order in which each mistake first
// appears.
it.each<[what: string, content: BlobPart, mistakes: readonly unknown[]]>([
  ['without recipients', `${HEADINGS}\n,,,,\n`, ['There are no recipients in this file.']],
  ['that is empty', '', [expect.stringContaining('“Name” and “Address” are missing')]],
  ['without addresses', 'name,email\nAda,ada@pellworth.example', [expect.stringContaining('“Address” is missing')]],
  ['with two columns of one name', 'Name,name,address\nAda,Ben,3 Quay Row', ['There are two columns “Name”.']],
  ['of a spreadsheet program', latin('PK\u0003\u0004 name,address'), [expect.stringContaining('Save it as CSV first')]],
  ['of an older one', latin('\u00d0\u00cf\u0011\u00e0'), [expect.stringContaining('Save it as CSV first')]],
  ['that is too large', new Uint8Array(2 * 1024 * 1024 + 1), [expect.stringContaining('larger than 2 MB')]],
  [
    'with mistakes in several rows',
    [
      HEADINGS,
      ADA,
      'Ben,,,12 Weir Street, Ellery Harbor, NY 10988,',
      'Cleo,,,"3 Quay Row, Ellery Harbor, NY 10987,',
      ',,,"3 Quay Row, Ellery Harbor, NY 10987",',
      ADA,
      'Dora,dora@pellworth.example,,,',
      'Emil,,',
      `"Finn,,,3 Quay Row,`,
    ].join('\n'),
    [
      expect.stringMatching(/^Row 3: more cells than headings/),
      expect.stringMatching(/^Rows 4, 9: a quotation mark/),
      'Row 5: no name.',
      'Rows 7, 8: no address.',
    ],
  ],
])('sends nothing of a file %s', async (_what, content, mistakes) => {
  // Both of Ada's rows are faultless in the last file, yet the list is empty: one mistake holds
  // back the whole file.
  expect(await read(content)).toEqual({ recipients: [], mistakes });
});
