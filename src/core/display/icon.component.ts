import { ChangeDetectionStrategy, Component, ElementRef, Input, ViewEncapsulation, inject } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';

const SVG = 'http://www.w3.org/2000/svg';
const drawings = new Map<IconDefinition, Element>();

function draw({ icon: [width, height, , , path] }: IconDefinition): Element {
  const drawing = document.createElementNS(SVG, 'svg');
  drawing.setAttribute('viewBox', `0 0 ${width} ${height}`);
  drawing.setAttribute('aria-hidden', 'true');
  const line = document.createElementNS(SVG, 'path');
  line.setAttribute('d', [path].flat().join(' '));
  drawing.append(line);
  return drawing;
}

/**
 * Draws one icon of the icon kit (`import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'`).
 *
 * It is a picture beside a text or inside a control with a spoken name, so screen readers pass over it. A page shows
 * thousands of them, hence plain styles by the element's name in place of a mark on each of its parts, copies of one
 * drawing in place of a template, and an input that is no signal.
 */
@Component({
  selector: 'qz-icon',
  template: '',
  styles: `
    qz-icon {
      display: inline-flex;
      height: 1em;
      vertical-align: -0.125em;
    }
    qz-icon > svg {
      height: 100%;
      overflow: visible;
      fill: currentcolor;
    }
  `,
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IconComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input({ required: true })
  set icon(icon: IconDefinition) {
    let drawing = drawings.get(icon);
    if (!drawing) drawings.set(icon, (drawing = draw(icon)));
    this.host.replaceChildren(drawing.cloneNode(true));
  }
}
