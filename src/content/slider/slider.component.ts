import {
  CUSTOM_ELEMENTS_SCHEMA,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import type { ContainerRecord, NodeRecord } from '../../core/rest/answers';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { ContainerHeaderComponent } from '../tree/container-header.component';
import { ScrollButtonComponent } from '../tree/layouts/scroll-button.component';
import { NodeComponent } from '../tree/node.component';
import { pictureSize } from '../tree/nodes/picture-choice';
import type { ReferenceElement } from '../tree/width-reference';

const SLIDE_TIME = 7000;
/** A finger that moves less than this wants to tap or scroll. */
const SWIPE_LENGTH = 50;

interface Slide {
  readonly node?: NodeRecord;
  readonly container?: ContainerRecord;
}

/** Shows nodes side by side, a page at a time. It moves on by itself until the customer moves it. */
@Component({
  selector: 'qz-slider',
  imports: [ContainerHeaderComponent, NamedByDirective, NodeComponent, ScrollButtonComponent],
  templateUrl: './slider.component.html',
  styleUrl: './slider.component.css',
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SliderComponent {
  readonly container = input<ContainerRecord | null>();
  /** The element by whose width content trees are measured. A slider is as wide as its place. */
  readonly containerElement = input<ReferenceElement>();
  readonly sliderIdentifier = input<string>();

  protected readonly nodes = computed((): readonly NodeRecord[] => this.container()?.nodes ?? []);
  /** Whole containers, where there are no nodes. */
  protected readonly slides = computed((): readonly Slide[] =>
    this.nodes().length
      ? this.nodes().map((node) => ({ node }))
      : (this.container()?.containers ?? []).map((container) => ({ container })),
  );
  protected readonly itemsPerPage = computed(() => 100 / (Number(this.nodes()[0]?.params.width) || 100));
  protected readonly pages = computed(() =>
    Array.from({ length: Math.ceil(this.slides().length / this.itemsPerPage()) }, (_, page) => page),
  );
  protected readonly isHero = computed(() => Boolean(this.container()?.containers?.[0]?.params?.is_hero));

  /** Other contents begin on their first page. */
  readonly currentPage = linkedSignal({ source: this.container, computation: () => 0 });
  /** Pictures stay once they have been shown, so that none goes blank while it slides out. */
  protected readonly furthestPage = linkedSignal({ source: this.container, computation: () => 0 });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  private timer?: ReturnType<typeof setInterval>;
  private isInView = false;
  private touchStart = 0;

  /** The tallest picture decides how high all are, before any has arrived. */
  protected readonly shape = computed(() => {
    const heights = this.nodes()
      .map(({ params }) => pictureSize(params))
      .map((size) => size && size.height / size.width);
    const tallest = Math.max(0, ...heights.filter((height): height is number => Number.isFinite(height)));
    return tallest ? `1 / ${tallest}` : undefined;
  });

  constructor() {
    const destroyRef = inject(DestroyRef);
    effect((onCleanup) => {
      if (this.slides().length < 2 || matchMedia('(prefers-reduced-motion: reduce)').matches) return;
      this.timer = setInterval(() => this.moveOn(), SLIDE_TIME);
      onCleanup(() => this.stop());
    });
    afterNextRender(() => {
      const box = this.box()?.nativeElement;
      if (!box) return;
      const observer = new IntersectionObserver(([entry]) => (this.isInView = entry!.intersectionRatio >= 0.5), {
        threshold: 0.5,
      });
      observer.observe(box);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }

  goToPage(page: number): void {
    const target = page >= this.pages().length ? 0 : page < 0 ? this.pages().length - 1 : page;
    this.currentPage.set(target);
    this.furthestPage.update((furthest) => Math.max(furthest, target));
  }

  /** A page that the customer turns to: from then on the slider waits for him. */
  protected turnTo(page: number): void {
    this.stop();
    this.goToPage(page);
  }

  protected isShown(index: number): boolean {
    return Math.floor(index / this.itemsPerPage()) === this.currentPage();
  }

  protected shouldLoad(index: number): boolean {
    return (this.furthestPage() + 1) * this.itemsPerPage() >= index;
  }

  protected touchStarted(event: TouchEvent): void {
    this.touchStart = event.changedTouches[0]!.screenX;
  }

  protected touchEnded(event: TouchEvent): void {
    const distance = this.touchStart - event.changedTouches[0]!.screenX;
    if (Math.abs(distance) > SWIPE_LENGTH) this.turnTo(this.currentPage() + Math.sign(distance));
  }

  /** One slider among many moves only while somebody can see it, and none under the pointer or the focus. */
  private moveOn(): void {
    if (this.host.matches(':hover, :focus-within')) return;
    if (this.isInView || !this.sliderIdentifier()) this.goToPage(this.currentPage() + 1);
  }

  private stop(): void {
    clearInterval(this.timer);
  }
}
