export interface UploadedDocument {
  readonly name: string;
  /** The whole file as a `data:` address. */
  readonly data: string;
}

export const LARGEST_DOCUMENT_MB = 10;

/** Why a file can't be taken, if it can't. */
export const sizeProblem = ({ size }: File, largestMb = LARGEST_DOCUMENT_MB): string =>
  size > largestMb * 1024 * 1024 ? `This file is larger than ${largestMb} MB. Please choose a smaller one.` : '';

export function readDocument(file: File): Promise<UploadedDocument> {
  return new Promise((done, fail) => {
    const problem = sizeProblem(file);
    if (problem) return fail(problem);
    const reader = new FileReader();
    reader.onload = () => done({ name: file.name, data: String(reader.result) });
    reader.onerror = () => fail('This file could not be read. Please choose it again.');
    reader.readAsDataURL(file);
  });
}
