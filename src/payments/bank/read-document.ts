/**
 * Turns a chosen file into its name and its content as one text. Size is checked before reading,
 * and exactly 10 MB still passes. Both failures reject with a plain sentence, not an Error.
 */
export interface UploadedDocument {
  readonly name: string;
  /** The whole file as a `data:` address. */
  readonly data: string;
}

export const LARGEST_DOCUMENT_MB = 10;

export function readDocument(file: File): Promise<UploadedDocument> {
  return new Promise((done, fail) => {
    if (file.size > LARGEST_DOCUMENT_MB * 1024 * 1024) {
      fail(`This file is larger than ${LARGEST_DOCUMENT_MB} MB. Please choose a smaller one.`);
      return;
    }
    const reader = new FileReader();
    reader.onload = () => done({ name: file.name, data: String(reader.result) });
    reader.onerror = () => fail('This file could not be read. Please choose it again.');
    reader.readAsDataURL(file);
  });
}
