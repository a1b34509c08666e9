/*
 * Supplies one fixed list of Google Maps styles to the whole app, built with the rule and color
 * helpers of map-style.ts.
 */
import { Injectable } from '@angular/core';
import { color, rule } from './map-style';

const visibility = (value: 'on' | 'off' | 'simplified') => ({ visibility: value });

/** How the phone app and frames draw their maps: grey roads, muted water, neither sights nor trains. */
@Injectable({ providedIn: 'root' })
export class MapPropertiesService {
  /**
   * Order matters: Google Maps applies the rules from first to last, and a later one overrides an
   * earlier one. Water as a whole becomes #46bcec, but the fill rule after it gives its surface
   * #c8d7d4; the other way round, #46bcec would cover both.
   */
  readonly mapStyles: google.maps.MapTypeStyle[] = [
    rule('all', 'geometry.fill', { weight: '2.00' }),
    rule('all', 'geometry.stroke', color('#9c9c9c')),
    rule('all', 'labels.text', visibility('on')),
    rule('landscape', 'all', color('#f2f2f2')),
    rule('landscape', 'geometry.fill', color('#ffffff')),
    rule('landscape.man_made', 'geometry.fill', color('#ffffff')),
    rule('poi', 'all', visibility('off')),
    rule('road', 'all', { saturation: -100 }, { lightness: 45 }),
    rule('road', 'geometry.fill', color('#eeeeee')),
    rule('road', 'labels.text.fill', color('#7b7b7b')),
    rule('road', 'labels.text.stroke', color('#ffffff')),
    rule('road.highway', 'all', visibility('simplified')),
    rule('road.arterial', 'labels.icon', visibility('off')),
    rule('transit', 'all', visibility('off')),
    rule('water', 'all', color('#46bcec'), visibility('on')),
    rule('water', 'geometry.fill', color('#c8d7d4')),
    rule('water', 'labels.text.fill', color('#070707')),
    rule('water', 'labels.text.stroke', color('#ffffff')),
  ];
}
