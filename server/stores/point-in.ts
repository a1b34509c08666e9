import { listOf, numberOf, recordOf, type RequestData } from '../rest/request-data';

/** Where an address says that it lies: it comes with coordinates, the longitude first, or as the maps write it. */
export const pointIn = (address: RequestData): readonly [longitude: number, latitude: number] | undefined => {
  const { coordinates, lat, lng } = recordOf(address['location']);
  const [longitude = NaN, latitude = NaN] = (coordinates ? listOf(coordinates) : [lng, lat]).map((value) =>
    numberOf(value, NaN),
  );
  return Number.isFinite(longitude) && Number.isFinite(latitude) ? [longitude, latitude] : undefined;
};
