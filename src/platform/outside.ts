/** Opens an address in the browser or in the app that handles it; false when the device refuses. */
export function openOutside(address: string): boolean {
  const opened = window.open(address, '_blank');
  // The page outside gets no hold on this one. ("noopener" would hide whether anything opened.)
  if (opened) opened.opener = null;
  return opened !== null;
}
