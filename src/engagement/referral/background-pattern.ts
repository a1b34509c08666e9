import { fillPlaceholders } from '../../kit/html/placeholders';
import { assetAddress } from '../../shared/assets';

const PATTERN = 'sf_assets/referral_program/referral-bg-pattern.svg';

/** The pattern behind the page in the store's colours, as a picture of its own: as such it can run nothing. */
export async function backgroundPattern(colours: object | null | undefined): Promise<string> {
  const answer = await fetch(assetAddress(PATTERN), { credentials: 'omit' });
  if (!answer.ok) throw new Error(`The pattern could not be loaded: ${answer.status}`);
  const drawing = btoa(fillPlaceholders(await answer.text(), colours));
  return `data:image/svg+xml;charset=utf-8;base64,${encodeURIComponent(drawing)}`;
}
