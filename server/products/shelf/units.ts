/*
 * Builds count units, each sized in base units.
 */
import type { Unit } from './product-record';

/** A unit in which goods are counted. */
export const unit = (name: string, pieces: number): Unit => ({
  unit_name: name,
  plural_unit_name: `${name}s`,
  num_of_base_units: pieces,
  base_unit_name: 'Bottle',
  quantity: 1,
});

export const BOTTLE = unit('Bottle', 1);
export const CASE = unit('Case', 12);
/**
 * The later key wins, so one keg counts as one Half Barrel.
 */
export const KEG: Unit = { ...unit('Keg', 1), base_unit_name: 'Half Barrel' };
