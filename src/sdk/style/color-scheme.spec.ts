import { expect, it } from 'vitest';
import { widgetColorScheme } from './color-scheme';

it("colours widgets with the layer's own defaults until the store's colours are known", () => {
  const colours = widgetColorScheme();
  expect(colours.getColor('qz_yellow')).toBe('#31261D');
  expect(document.getElementById('ostrel-color-scheme')).toBeNull();

  colours.updateFromConfig({ alt_color: '#336699', yellow_color: { toString: 'x' } });
  expect(colours.getColorScheme()).toMatchObject({
    qz_transparent_main_alt: '#3366992a',
    qz_header: '#CC8A00',
  });
  document.querySelector('footer')?.remove();
});
