const SIZE = 240;

/** Invented streets that go on at every edge. */
export const STREETS = {
  size: SIZE,
  drawing:
    '<rect width="240" height="240" fill="#f1f1f1"/><rect x="130" y="20" width="80" height="70" rx="8" fill="#dedede"/><path d="M0 110h240M110 0v240M0 205h240M30 110v130M185 110v95" stroke="#fff" stroke-width="10"/>',
} as const;
