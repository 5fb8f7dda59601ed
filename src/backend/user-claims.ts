/**
 * Turns the payload of a token into a checked user. `decodePayload` splits and decodes the text,
 * then `fromToken` tests each claim before it calls the private constructor, so an instance can't
 * hold a claim of the wrong type. Whatever doesn't fit throws.
 */
const methods = ['apple', 'email'] as const;

/** How the user signs in. */
export type SignInMethod = (typeof methods)[number];

export interface CustomClaims {
  readonly birthDate?: string;
  readonly firstName?: string;
  readonly lastName?: string;
}

/** The payload of a JSON Web Token. Its signature is the back end's business. */
export function decodePayload(token: string): Record<string, unknown> {
  const parts = token.split('.');
  if (parts.length !== 3) throw new Error('Invalid token');
  try {
    // `atob` knows only the ordinary base64 alphabet, so the two signs of the URL variant are
    // swapped back. It accepts missing padding.
    const binary = atob(parts[1]!.replaceAll('-', '+').replaceAll('_', '/'));
    // `atob` yields one character per byte; the bytes must be decoded as UTF-8, or "ë" would come
    // out as two signs.
    const bytes = Uint8Array.from(binary, (sign) => sign.charCodeAt(0));
    return asObject(JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes)));
  } catch {
    // Bad base64, bad UTF-8, bad JSON and a payload that is an array or null all end in this one
    // message.
    throw new Error('Invalid payload');
  }
}

/** The user that a token names. */
export class UserClaims {
  private constructor(
    readonly sub: number,
    readonly email: string,
    readonly method: SignInMethod,
    readonly custom: CustomClaims | undefined,
  ) {}

  static fromToken(token: string): UserClaims {
    const { sub, email, method, custom } = decodePayload(token);
    // Nothing is converted: the text "42" is refused.
    if (!Number.isInteger(sub)) throw new TypeError('The claim "sub" is no integer');
    return new UserClaims(
      sub as number,
      asText(email, 'email'),
      asMethod(asText(method, 'method')),
      custom === undefined || custom === null ? undefined : asCustomClaims(asObject(custom)),
    );
  }

  /**
   * Custom claims are left out, so a changed name doesn't make another user.
   */
  equals(other: unknown): boolean {
    if (!(other instanceof UserClaims)) return false;
    return other.sub === this.sub && other.email === this.email && other.method === this.method;
  }
}

function asObject(value: unknown): Record<string, unknown> {
  if (typeof value === 'object' && value !== null && !Array.isArray(value)) {
    return value as Record<string, unknown>;
  }
  throw new TypeError('A claim is no object');
}

function asText(value: unknown, name: string): string {
  if (typeof value === 'string') return value;
  throw new TypeError(`The claim "${name}" is no text`);
}

function asMethod(text: string): SignInMethod {
  const method = methods.find((known) => known === text);
  if (method) return method;
  throw new Error(`Unknown SignInMethod: ${text}`);
}

function asCustomClaims(claims: Record<string, unknown>): CustomClaims {
  // Null counts as absent, but any other value that is no text throws.
  const text = (name: string) => (claims[name] == null ? undefined : asText(claims[name], name));
  return { birthDate: text('birthDate'), firstName: text('firstName'), lastName: text('lastName') };
}
