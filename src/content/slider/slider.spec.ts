/*
 * Checks the slider in a real browser, mostly through SliderWrapperComponent with banners and
 * twice through SliderComponent with a bare container. The helpers build banners, place a
 * component in a box of fixed width and read the state of the slides from their classes. Expected
 * heights and page numbers follow from that width and from the constants of the slider, so a
 * change to either changes the numbers here.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { ContainerRecord } from '../../core/rest/answers';
import { type Bindings, openPage, recordRequests, show, success } from '../../core/testing';
import type { PromoBanner } from './promo-banner';
import { SliderWrapperComponent } from './slider-wrapper.component';
import { SliderComponent } from './slider.component';

/**
 * An SVG in a data address has the wanted proportions and needs no request to a server.
 */
const picture = (width: number, height: number) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"/>`)}`;
const banner = (id: number, members: PromoBanner = {}): PromoBanner => ({
  id,
  description: `offer ${id}`,
  image_url: picture(1200, 320),
  dimensions_hash: { width: 1200, height: 320 },
  actions: [{ type: 'openURL', params: { url: `/offer/${id}` } }],
  ...members,
});

/**
 * The width of 600 px is what the sizes expected below are worked out from.
 */
function place<T>(component: Type<T>, inputs: Bindings<T>) {
  const { element } = show(component, inputs);
  element.style.cssText = 'display: block; width: 600px';
  return element;
}

const slides = () => Array.from(document.querySelectorAll<HTMLElement>('.qz-slide'));
/**
 * Gives the indexes of the slides on the current page, so a page of two pictures yields two
 * numbers.
 */
const active = () =>
  slides().flatMap((slide, index) => (slide.classList.contains('qz-active-slide-item') ? [index] : []));
const withPicture = () => slides().map((slide) => slide.querySelector('.qz-picture') !== null);
/**
 * Only screenX matters to the slider. It subtracts the end from the start, so a swipe to the left,
 * from 200 to 140, counts as +60 and turns one page forward.
 */
const swipe = (from: number, to: number) => {
  const strip = document.querySelector('.qz-strip')!;
  for (const [type, screenX] of [
    ['touchstart', from],
    ['touchend', to],
  ] as const) {
    const touch = new Touch({ identifier: 1, target: strip, screenX });
    strip.dispatchEvent(new TouchEvent(type, { changedTouches: [touch], bubbles: true }));
  }
};

beforeEach(() => {
  openPage();
  recordRequests(() => success({}));
});
it('moves by arrows, dots and swipes, round and round, and loads pictures one ahead', async () => {
  place(SliderWrapperComponent, { banners: JSON.stringify([banner(1), banner(2), banner(3)]) });
  await expect.element(page.getByRole('button', { name: 'Offer 1 promo banner' })).toBeVisible();
  // On page 0 with one picture per page, shouldLoad lets through every index up to (0 + 1) * 1, so
  // the third picture has to wait.
  expect(withPicture()).toEqual([true, true, false]);
  // 600 px wide at 1200 to 320 makes 160 px.
  expect(slides()[0]!.offsetHeight).toBe(160);

  // Going back from page 0 asks for page -1, which wraps to the last page, 2.
  await page.getByRole('button', { name: 'Switch to Previous Item' }).click();
  await vi.waitFor(() => expect(active()).toEqual([2]));
  // 60 px is more than the 50 a swipe needs. Page 3 doesn't exist, so the slider starts again at
  // 0.
  swipe(200, 140);
  await vi.waitFor(() => expect(active()).toEqual([0]));
  // 40 px is too short to count, so the dot for page 2 is what moves the slider next.
  swipe(200, 160);
  await page.getByRole('button', { name: 'Page 2 of 3' }).click();
  await vi.waitFor(() => expect(active()).toEqual([1]));
});

it('leads where its banner does, in the same window from a hero', async () => {
  window.ostrelWidget = { __currentWidgetName: 'StoreFront' };
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performActions').mockResolvedValue();
  place(SliderWrapperComponent, { banners: [banner(1, { is_hero: true }), banner(2)] });
  await page.getByRole('button', { name: 'Offer 1 promo banner' }).click();
  expect(perform).toHaveBeenCalledWith([{ type: 'openURL', params: { url: '/offer/1', openInSameWindow: true } }]);
  // Whoever answers the page's own elements goes on doing so.
  expect(window.ostrelWidget.__currentWidgetName).toBe('StoreFront');
});

it('moves on by itself while it can be seen, until the customer moves it, and not under his pointer or focus', async () => {
  // Only the interval is faked. The waiting in frames() needs real timeouts and animation frames,
  // and would hang if those were faked too.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  document.body.innerHTML = '<p>Elsewhere</p>';
  const elsewhere = page.getByText('Elsewhere');
  // The pointer has to rest outside the slider, since moveOn does nothing while the slider is
  // hovered.
  await elsewhere.hover();
  // With an identifier the slider moves only when at least half of it is in view; without one it
  // would move even when out of sight, and the check with the margin would fail.
  const slider = place(SliderWrapperComponent, { banners: [banner(1), banner(2)], sliderIdentifier: 'a' });
  await expect.element(page.getByRole('button', { name: 'Offer 1 promo banner' })).toBeVisible();
  // The browser reports what is in view at the end of a frame.
  const frames = () =>
    new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(drawn))));
  await frames();
  vi.advanceTimersByTime(7000);
  await vi.waitFor(() => expect(active()).toEqual([1]));

  const picture = page.getByRole('button', { name: 'Offer 2 promo banner' });
  await picture.hover();
  vi.advanceTimersByTime(7000);
  // The pointer leaves before the focus arrives, so that each of the two is seen to hold the
  // slider back on its own.
  await elsewhere.hover();
  (picture.element() as HTMLElement).focus();
  vi.advanceTimersByTime(7000);
  await frames();
  expect(active()).toEqual([1]);
  expect(document.activeElement).toBe(picture.element());
  (picture.element() as HTMLElement).blur();

  // Pushes the slider out of view. Neither pointer nor focus is on it now, so only the missing
  // visibility can keep it on page 1.
  slider.style.marginTop = '3000px';
  await frames();
  vi.advanceTimersByTime(7000);
  await frames();
  expect(active()).toEqual([1]);

  slider.style.marginTop = '';
  // Swiping to the right gives -100 and turns back to page 0. It also clears the interval for
  // good, so three more slide times, 21 seconds, change nothing.
  swipe(100, 200);
  await vi.waitFor(() => expect(active()).toEqual([0]));
  await frames();
  vi.advanceTimersByTime(21_000);
  await frames();
  expect(active()).toEqual([0]);
});

it('shows as many pictures at a time as fit, and no controls when all do', async () => {
  // A width of 50 percent puts two pictures on a page, so five make three pages and the last one
  // holds only index 4.
  const nodes = Array.from({ length: 5 }, () => ({ type: 'image', params: { width: 50, title: 'A' } }));
  const container: ContainerRecord = { type: 'slider', nodes };
  const wide = place(SliderComponent, { container });
  await vi.waitFor(() => expect(active()).toEqual([0, 1]));
  expect(slides()[0]!.offsetWidth).toBe(300);
  expect(slides()[0]!.offsetHeight).toBe(200);
  await page.getByRole('button', { name: 'Switch to Previous Item' }).click();
  await vi.waitFor(() => expect(active()).toEqual([4]));
  wide.remove();

  place(SliderComponent, { container: { ...container, nodes: nodes.slice(0, 1) } });
  await vi.waitFor(() => expect(active()).toEqual([0]));
  // The one button left is the picture itself; arrows and dots are gone.
  expect(page.getByRole('button').elements()).toHaveLength(1);
});

it('shows whole containers where there are no nodes', async () => {
  const containers: readonly ContainerRecord[] = [{ type: 'horizontal_list' }, { type: 'vertical_list' }];
  place(SliderComponent, { container: { type: 'slider', containers } });
  await vi.waitFor(() => expect(active()).toEqual([0]));
  swipe(200, 100);
  await vi.waitFor(() => expect(active()).toEqual([1]));
  // The dot belongs to the tag name and must be escaped, or the selector would look for a class.
  // The container arrives as a property of the element, not as text in an attribute.
  expect(slides()[1]!.querySelector('qz-elements\\.container')).toHaveProperty('container', containers[1]);
});
