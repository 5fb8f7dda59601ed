/** A value was built without a key that it cannot do without. */
export class NullFieldError extends Error {
  constructor(
    readonly model: string,
    readonly field: string,
  ) {
    super(`Tried to construct class "${model}" with null for non-nullable field "${field}".`);
    this.name = 'NullFieldError';
  }
}

/** A value inside another one could not be built. */
export class NestedFieldError extends Error {
  constructor(
    readonly model: string,
    readonly field: string,
    cause: unknown,
  ) {
    const reason = cause instanceof Error ? cause.message : String(cause);
    super(`Tried to build class "${model}" but nested builder for field "${field}" threw: ${reason}`, {
      cause,
    });
    this.name = 'NestedFieldError';
  }
}

export { NestedFieldError as NestedBuildError, NullFieldError as RequiredFieldError };

/** JSON does not fit the type that it is read as. Wrapped again by every model and list around the fault. */
export class DeserializationError extends Error {
  constructor(type: string, cause: unknown) {
    const reason = cause instanceof Error ? cause.message : String(cause);
    super(`Deserializing to '${type}' failed due to: ${reason}`, { cause });
    this.name = 'DeserializationError';
  }
}

/** A text is no date. It reaches the caller as it is, not wrapped. */
export class FormatError extends Error {
  constructor(message: string, text: string) {
    super(`${message}: ${text}`);
    this.name = 'FormatError';
  }
}
