import { useState } from 'react';
import styles from './webview-wrapper.module.css';

/** The address when a page may be shown from there, otherwise nothing. */
export function webAddress(url: string): URL | undefined {
  return /^https?:\/\//i.test(url) && URL.canParse(url) ? new URL(url) : undefined;
}

// A document that a link opens beside the app is refused by browsers while the frame's lock is on it.
const foreignRights = 'allow-same-origin allow-popups-to-escape-sandbox';

/** Another site's page inside the app, locked into its frame. It loads once, with the first address. */
export function WebviewWrapper({ url, title }: { url: string; title: string }) {
  const [address] = useState(() => webAddress(url));
  if (!address) return null;
  // With both rights a page of the app's own origin could free itself.
  const isForeign = address.origin !== window.location.origin;
  return (
    <iframe
      className={styles.frame}
      title={title}
      src={address.href}
      sandbox={`allow-scripts allow-forms allow-popups ${isForeign ? foreignRights : ''}`}
      referrerPolicy="strict-origin-when-cross-origin"
    />
  );
}
