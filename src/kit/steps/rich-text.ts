/** A picture within a line of text. It says nothing that the text does not say. */
export interface Picture {
  readonly picture: string;
  /** For styles; the line itself sets the height. */
  readonly className?: string;
}

export interface TextRun {
  readonly text: string;
  readonly bold?: boolean;
}

/** A line of text with bold words and small pictures. It holds no markup, so whatever a shopper typed shows as typed. */
export type RichText = readonly (TextRun | Picture)[];

type Value = string | number | null | undefined | Picture | RichText;

const isText = (run: TextRun | Picture): run is TextRun => 'text' in run;

/**
 * Writes a line of text as a template: ``richText`To <b>${address}</b>` ``. Only `<b>` of the template itself counts;
 * values are text, pictures or other lines.
 */
export function richText(template: TemplateStringsArray, ...values: readonly Value[]): RichText {
  const runs: (TextRun | Picture)[] = [];
  let bold = false;
  const add = (run: TextRun | Picture) => {
    if (!isText(run)) runs.push(run);
    else if (run.text) runs.push(bold || run.bold ? { text: run.text, bold: true } : { text: run.text });
  };
  template.forEach((words, index) => {
    for (const part of words.split(/(<\/?b>)/)) {
      if (part === '<b>' || part === '</b>') bold = part === '<b>';
      else add({ text: part });
    }
    const value = values[index];
    if (value === null || typeof value !== 'object') add({ text: String(value ?? '') });
    else for (const run of 'picture' in value ? [value] : value) add(run);
  });
  return runs;
}

/** The words alone, for labels. */
export const wordsOf = (line: RichText): string => line.map((run) => (isText(run) ? run.text : '')).join('');
