/*
 * Chooses the icon of a store by comparing its merchant type with the kinds in BARS.
 */
import { faHouse } from '@fortawesome/free-solid-svg-icons/faHouse';
import { faMartiniGlass } from '@fortawesome/free-solid-svg-icons/faMartiniGlass';
import type { StoreRecord } from '../store/store-record';
import { BARS } from '../map/business-icon.service';

/**
 * Lower case on both sides makes the comparison ignore case. Whatever is not listed gets the
 * house.
 */
const PLACES_TO_DRINK = BARS.map((kind) => String(kind).toLowerCase());

/** A glass where one drinks, a house where one buys. */
export const merchantTypeIcon = ({ merchant_type }: Pick<StoreRecord, 'merchant_type'>) =>
  PLACES_TO_DRINK.includes((merchant_type ?? '').toLowerCase()) ? faMartiniGlass : faHouse;
