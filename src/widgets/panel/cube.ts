import { createElement } from '../../shared/page-elements';
import { constructorFunction } from '../base/constructor-function';
import { withStyleSheet } from '../page/style-sheets';

/** Shows elements of the page as the faces of a cube that turns from one to the next. */
export interface Cube {
  wrapper: HTMLElement;
  /** The face in front. */
  place: number;
  isReady: boolean;
  addSlide(element: Element): void;
  slideBack(): void;
  slideNext(): void;
}

function turn(cube: Cube, step: number): void {
  const faces = [...cube.wrapper.children] as HTMLElement[];
  if (!cube.isReady || !faces[cube.place + step]) return;
  cube.place += step;
  draw(cube);
}

/** A face beside the one in front stands at a right angle to it; whatever is further away is hidden by these. */
function draw({ wrapper, place }: Cube): void {
  [...wrapper.children].forEach((face, index) => {
    const side = Math.sign(index - place);
    face.classList.toggle('ostrel-cube-next', side > 0);
    face.classList.toggle('ostrel-cube-previous', side < 0);
    (face as HTMLElement).inert = side !== 0;
  });
}

function fill(this: Cube, element: Element, onready?: () => unknown): void {
  this.place = 0;
  this.isReady = false;
  const container = createElement('div', 'ostrel-cube-container', true);
  this.wrapper = createElement('div', 'ostrel-cube-wrapper');
  container.append(this.wrapper);
  element.append(container);
  withStyleSheet('styles/manifests/default/container', () => {
    this.isReady = true;
    onready?.();
  });
}

export const Cube = constructorFunction<Cube, [element: Element, onready?: () => unknown]>(fill, {
  addSlide(element) {
    if (!this.isReady) return;
    element.classList.add('ostrel-cube-slide');
    this.wrapper.append(element);
    draw(this);
  },

  slideBack() {
    turn(this, -1);
  },

  slideNext() {
    turn(this, 1);
  },
});
