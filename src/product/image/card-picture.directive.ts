import { Directive, ElementRef, Input, inject } from '@angular/core';

/** What a card shows of a product's picture. */
export interface CardPicture {
  readonly address: string | undefined;
  /** The class of the drawing that stands in for it. */
  readonly standIn: string;
  readonly name: string | undefined;
}

function element(tag: string, attributes: Readonly<Record<string, string>>, ...content: readonly Element[]): Element {
  const made = document.createElement(tag);
  for (const [name, value] of Object.entries(attributes)) made.setAttribute(name, value);
  made.append(...content);
  return made;
}

const FRAME = element(
  'div',
  { class: 'qz-product-image-wrapper', tabindex: '0' },
  element('div', {}),
  element('div', { class: 'qz-image-container' }, element('figure', { role: 'none' })),
);
const IMAGE = element('img', {
  class: 'qz-product-image',
  'data-hook': 'loaded-product-image',
  loading: 'lazy',
  decoding: 'async',
  tabindex: '0',
});

const waiting: (() => void)[] = [];

/** Pictures asked for one after the other cost the browser a third of what they cost between other work. */
function askTogether(ask: () => void): void {
  if (waiting.push(ask) > 1) return;
  queueMicrotask(() => waiting.splice(0).forEach((each) => each()));
}

/**
 * The picture of a card, and until it has arrived a drawing of its category: what `qz-product-image` shows without its
 * zoom. A page may hold a thousand cards, so it is a copy of one drawing, and a picture that arrives redraws nothing else.
 */
@Directive({ selector: '[qzCardPicture]', host: { class: 'qz-product-picture' } })
export class CardPictureDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input({ required: true })
  set qzCardPicture({ address, standIn, name }: CardPicture) {
    const frame = FRAME.cloneNode(true) as Element;
    const placeholder = frame.firstElementChild!;
    const image = address ? (IMAGE.cloneNode() as HTMLImageElement) : undefined;
    const show = (hasArrived: boolean) => {
      placeholder.className = `${standIn} qz-placeholder-image${hasArrived ? '' : ' loaded'}`;
      image?.classList.toggle('loaded', hasArrived);
    };
    show(false);
    if (image) {
      image.onload = () => show(true);
      image.onerror = () => show(false);
      image.alt = name ?? '';
      image.ariaLabel = `${name} image`;
      frame.querySelector('figure')!.append(image);
      askTogether(() => (image.src = address!));
    } else if (name) {
      placeholder.role = 'img';
      placeholder.ariaLabel = `${name} image`;
    }
    this.host.replaceChildren(frame);
  }
}
