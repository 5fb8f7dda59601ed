import { pluginNamed } from './plugin';

interface InAppBrowserPlugin {
  openInExternalBrowser(page: { url: string }): Promise<void>;
}

/** Opens an address in the browser or in the app that handles it; false when the device refuses. */
export function openOutside(address: string): boolean {
  const isWebPage = /^https?:/i.test(address);
  const browser = pluginNamed<InAppBrowserPlugin>('InAppBrowser');
  if (browser && isWebPage) {
    void browser.openInExternalBrowser({ url: address });
    return true;
  }
  // A mail address goes to another program: the tab opened for it would stay, empty.
  const opened = window.open(address, isWebPage ? '_blank' : '_self');
  // The page outside gets no hold on this one. ("noopener" would hide whether anything opened.)
  if (opened) opened.opener = null;
  return opened !== null;
}

/** Leaves a file of the app's own address with the device. To be called straight from a tap. */
export function saveFile(address: string, name: string) {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
