/*
 * Sorts stores into three kinds of business and supplies the label, legend icon and marker
 * pictures of each. The pictures are templates that are coloured once when the service is created,
 * and again whenever `setBusinessIcons` is called. Lookups go from a store record to its kind, and
 * from there to the shared table.
 */
import { Injectable, inject } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faMapPin } from '@fortawesome/free-solid-svg-icons/faMapPin';
import { faMartiniGlass } from '@fortawesome/free-solid-svg-icons/faMartiniGlass';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { wordsOn } from '../../shared/legible';
import { Logger } from '../../shared/logger';
import type { StoreRecord } from '../store/store-record';
import { mapMarkerIcons } from './marker-pictures';

export const LIQUOR_STORE = 'Beer, Wine, and Liquor Stores';
/** Where one drinks what others sell. */
export const BARS: readonly unknown[] = [
  'Drinking Places (Alcoholic Beverages)',
  'Restaurants and Other Eating Places',
];

export type BusinessKey = 'onlineStore' | 'localStore' | 'localBar';

interface BusinessType {
  readonly label: string;
  readonly legendIcon: IconDefinition;
  readonly legendClass: string;
  /** Pictures of its markers, ordinary and highlighted. */
  mapIcon: string;
  /**
   * Both pictures stay empty until `setBusinessIcons` fills them, which is why they alone can be
   * written.
   */
  clickedMapIcon: string;
}

const PLACEHOLDER = '{qz-main-alt}';

/**
 * The order decides: a bar that is integrated still counts as a bar, and an integrated liquor
 * store as an online one. Whatever fits none of the three has no kind, and so no icon.
 */
const typeOf = ({ merchant_type, is_integrated }: StoreRecord): BusinessKey | undefined => {
  if (BARS.includes(merchant_type)) return 'localBar';
  if (is_integrated) return 'onlineStore';
  return merchant_type === LIQUOR_STORE ? 'localStore' : undefined;
};

/** Kinds of business, and by which pictures maps and lists tell them apart. */
@Injectable({ providedIn: 'root' })
export class BusinessIconService {
  private readonly configuration = inject(ConfigManagerService);
  private readonly types: Readonly<Record<BusinessKey, BusinessType>> = {
    onlineStore: { ...named('Online Stores', faStore), legendClass: 'qz-primary-alt-color' },
    localStore: named('Local Stores', faMapPin),
    localBar: named('Bars & Restaurants', faMartiniGlass),
  };

  constructor() {
    this.setBusinessIcons();
  }

  getBusinessTypes(): Readonly<Record<BusinessKey, BusinessType>> {
    return this.types;
  }

  getIconUrl(business: StoreRecord, kind: 'legend'): IconDefinition | undefined;
  getIconUrl(business: StoreRecord, kind?: 'map' | 'clickedMap'): string | undefined;
  getIconUrl(
    business: StoreRecord,
    kind: 'map' | 'clickedMap' | 'legend' = 'map',
  ): string | IconDefinition | undefined {
    const key = typeOf(business);
    // The kind is part of the property's name: `clickedMap` reads `clickedMapIcon`.
    if (key) return this.types[key][`${kind}Icon`];
    Logger.warn('[BusinessIconService] no icon for business', business);
    return undefined;
  }

  getRelevantColor(key: BusinessKey): string {
    // An empty colour falls back to black, just like a missing one.
    return (key === 'onlineStore' && this.configuration.colorScheme?.qz_main_alt) || '#000000';
  }

  setBusinessIcons(): void {
    for (const key of Object.keys(this.types) as BusinessKey[]) {
      // Maps are pale, and so is the inside of a pin.
      const color = encodeURIComponent(wordsOn('#ffffff', this.getRelevantColor(key)));
      // Taken from the untouched template each time, since a filled picture has no placeholders
      // left for another colour.
      const picture = mapMarkerIcons[key];
      this.types[key].mapIcon = picture.replaceAll(PLACEHOLDER, color);
      // Each `replace` changes the first match only, so the order matters: the first `white` and
      // the first placeholder take the colour, and the placeholder that is then first turns white.
      // Encoding makes `#fff` into `%23fff`, as a bare `#` would cut off a URL.
      this.types[key].clickedMapIcon = picture
        .replace('white', color)
        .replace(PLACEHOLDER, color)
        .replace(PLACEHOLDER, encodeURIComponent('#fff'));
    }
  }
}

const named = (label: string, legendIcon: IconDefinition): BusinessType => ({
  label,
  legendIcon,
  legendClass: 'qz-default-icon',
  mapIcon: '',
  clickedMapIcon: '',
});
