export const KM_PER_MILE = 1.609;

/** Kilometers between two points, longitude first. Good enough for a town. */
export const distanceBetween = (first: readonly [number, number], second: readonly [number, number]): number => {
  const east = (second[0] - first[0]) * 111.32 * Math.cos((first[1] * Math.PI) / 180);
  const north = (second[1] - first[1]) * 110.57;
  return Math.hypot(east, north);
};
