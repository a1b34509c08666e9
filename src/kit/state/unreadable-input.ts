import { sayWhatIsWrong } from '../../shared/say-what-is-wrong';

/** Tells whoever wrote the page of a text in it that holds no record. Other elements can have the same text, too. */
export function tellOfText(text: string): void {
  const reason = (attribute: string) => `its ${attribute} is no record as JSON text, but "${text.slice(0, 80)}"`;
  for (const { localName, attributes } of document.querySelectorAll('[qz-element]')) {
    const attribute = Array.from(attributes).find(({ value }) => value === text);
    if (attribute) return sayWhatIsWrong(localName, reason(attribute.name));
  }
  sayWhatIsWrong('of the shop', reason('record'));
}
