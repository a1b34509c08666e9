import type { DeliveryArea } from '../../core/rest/answers';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';

/** The outline of an area. */
export const formatCoords = ({ coordinates }: DeliveryArea): Position[] =>
  (coordinates?.[0] ?? []).flatMap((place) => positionOf({ coordinates: place }) ?? []);

/** What delivery costs there; empty when the store does not say. */
export function getAreaDetails(area: DeliveryArea): string {
  const { delivery_fee_type, base_fee, delivery_fee, force_delivery_fee, minimum_delivery } = area;
  if (delivery_fee_type === 'pay_per_mile') {
    return `Per-mile delivery fee${Number(base_fee) > 0 ? ` with base fee of ${base_fee}` : ''}`;
  }
  const fee = Number(delivery_fee) > 0 ? `${delivery_fee} Delivery Fee.` : '';
  if (fee && force_delivery_fee) return fee;
  const minimum = minimum_delivery == null || minimum_delivery === '' ? NaN : Number(minimum_delivery);
  // With a fee, no minimum means that the store asks for none.
  const free = minimum > 0 ? `Free Delivery Above: ${minimum_delivery}` : minimum === 0 && !fee ? 'Free Delivery' : '';
  return [fee, free].filter(Boolean).join(' ');
}
