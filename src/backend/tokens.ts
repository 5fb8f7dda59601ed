export interface Token {
  /** Expiry in seconds since the epoch. */
  readonly exp?: number | undefined;
  readonly val?: string | undefined;
}

/** What a session holds; nothing at all when nobody is signed in. */
export interface Tokens {
  readonly id?: Token | undefined;
  readonly refresh?: string | undefined;
}
