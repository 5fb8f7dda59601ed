interface Lockable {
  lock?: (orientation: string) => Promise<void>;
}

/** Keeps the app upright where the device lets an app decide that; a plain browser tab may not. */
export async function lockPortrait(): Promise<void> {
  const orientation = globalThis.screen?.orientation as (ScreenOrientation & Lockable) | undefined;
  try {
    await orientation?.lock?.('portrait-primary');
  } catch (error) {
    const isTab =
      error instanceof DOMException && ['NotSupportedError', 'SecurityError'].includes(error.name);
    if (!isTab) throw error;
  }
}
