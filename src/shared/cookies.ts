const NEVER = 'Fri, 31 Dec 9999 23:59:59 GMT';
const LONG_AGO = 'Thu, 01 Jan 1970 00:00:00 UTC';
const DAY = 86_400_000;

export function readCookie(name: string, target: Document = document): string | undefined {
  const piece = target.cookie.split('; ').find((candidate) => candidate.startsWith(`${name}=`));
  return piece?.slice(name.length + 1);
}

/** Drops the cookie of that name whose path is the page's own folder. */
export function clearCookie(name: string, target: Document = document): void {
  target.cookie = `${name}=; expires=${LONG_AGO}`;
}

/** Writes a cookie for the whole site. A value that could add attributes of its own is refused. */
export function writeCookie(name: string, value: unknown, options: { target?: Document; days?: number } = {}): void {
  const { target = document, days } = options;
  const text = String(value);
  if (/[;\p{Cc}]/u.test(name + text)) {
    console.error(`The cookie "${name}" was not written: cookies can't carry its value.`);
    return;
  }
  clearCookie(name, target);
  const expires = days === undefined ? NEVER : new Date(Date.now() + days * DAY).toUTCString();
  const secure = target.location?.protocol === 'https:' ? '; Secure' : '';
  target.cookie = `${name}=${text}; path=/; expires=${expires}${secure}`;
}
