import { expect, it } from 'vitest';
import { olderScreens, widgetColorScheme } from './color-scheme';

it("colours widgets with the layer's own defaults until the store's colours are known", () => {
  const colours = widgetColorScheme(olderScreens());
  expect(colours.getColor('qz_yellow')).toBe('#31261D');
  expect(document.getElementById('ostrel-color-scheme')).toBeNull();

  const spinner = document.body.appendChild(document.createElement('div'));
  spinner.className = 'spinner';
  spinner.innerHTML = `<svg></svg><div id="messageData"><div class="title-row"><hr></div></div>
    <form name="token-verify-form"><li></li></form>`;
  colours.updateFromConfig({ alt_color: '#336699' });
  expect(getComputedStyle(spinner.firstElementChild!).fill).toBe('rgb(51, 102, 153)');
  const borderOf = (tag: string) => getComputedStyle(spinner.querySelector(tag)!).borderBottomColor;
  expect([borderOf('hr'), borderOf('li')]).toEqual(['rgb(51, 102, 153)', 'rgb(68, 68, 68)']);

  const hiddenFrame = document.body.appendChild(document.createElement('div'));
  hiddenFrame.id = 'ostrel-widget-iframe-container';
  expect(getComputedStyle(spinner.firstElementChild!).fill, "a merchant's own spinner").toBe('rgb(0, 0, 0)');
  hiddenFrame.remove();

  expect(colours.getColorScheme()).toMatchObject({
    qz_transparent_main_alt: '#3366992a',
    qz_header: '#CC8A00',
  });
  spinner.remove();
  document.querySelector('footer')?.remove();
});
