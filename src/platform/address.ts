/** Leaves only letters, digits and "-", ".", "_", "~" as they are. */
export function encode(text: string): string {
  return encodeURIComponent(text).replace(
    /[!'()*]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`,
  );
}

/** Text as one segment of a path. Dots or nothing would lead elsewhere, encoded or not. */
export function encodeSegment(text: string): string {
  if (/^\.{0,2}$/.test(text)) throw new RangeError(`"${text}" cannot be part of an address`);
  return encode(text);
}

/** Opens the device's telephone. People write numbers with all sorts of signs, as in "(+33) (0)1 45 55". */
export function phoneAddress(phone: string): string {
  const isInternational = /^\D*\+/.test(phone);
  const number = isInternational ? phone.replace('(0)', '') : phone;
  return `tel:${isInternational ? '+' : ''}${number.replace(/\D/g, '')}`;
}

/** Opens the device's mail with one recipient, whatever else the text would add. */
export function mailAddress(email: string): string {
  const [recipient = ''] = /[^\s,;:<>()"]+@[^\s,;:<>()"]+/.exec(email) ?? [];
  return `mailto:${encode(recipient).replaceAll('%40', '@')}`;
}

/** An address from outside that secrets may go to: encrypted on its way, unless it never leaves the app's own host. */
export function secureAddress(text: string): URL | undefined {
  const url = URL.canParse(text) ? new URL(text) : undefined;
  const isOwn = url?.protocol === 'http:' && url.hostname === globalThis.location?.hostname;
  return url?.protocol === 'https:' || isOwn ? url : undefined;
}
