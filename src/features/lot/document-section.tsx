import type { ReactNode } from 'react';
import type { DozLot } from '#backend/api/lot';
import { configurationProvider } from '#configuration/configuration';
import { openOutside, saveFile } from '#platform/outside';
import { useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import styles from './lot-content.module.css';

/** A row of its own between two lines. */
export function SectionLayout({ children, onTap }: { children: ReactNode; onTap?: () => void }) {
  return (
    <Tap className={styles.band} borderRadius="0" onTap={onTap}>
      {children}
    </Tap>
  );
}

const leadsUp = /(?:^|[\\/]|%2f|%5c)(?:\.|%2e){2}(?:[\\/]|%2f|%5c|$)/i;

/** Where a document lies; nothing when its path would lead away from the house's documents. */
export function documentAddress(base: string, path: string | undefined): string | undefined {
  try {
    const expected = new URL(base, location.href);
    const file = (path ?? '').replace(/[&#]/g, encodeURIComponent);
    if (leadsUp.test(file)) return undefined;
    const address = new URL(base + file, location.href);
    return address.origin === expected.origin ? address.href : undefined;
  } catch {
    return undefined;
  }
}

/** A drawing or a page of the app's own address would run as the app: it is saved. */
function openDocument(address: string, path = '') {
  if (new URL(address).origin !== window.location.origin) openOutside(address);
  else saveFile(address, path.split('/').pop()!);
}

export function DocumentSection({ lot }: { lot: DozLot }) {
  const base = useWatch(configurationProvider, ({ catalogueDocumentsBaseUrl }) => catalogueDocumentsBaseUrl);
  return lot.documents?.map(({ path, title }, index) => {
    const address = documentAddress(base, path);
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: two documents can share a path
      <SectionLayout key={index} onTap={address ? () => openDocument(address, path) : undefined}>
        <VantorelIcon icon="download" />
        <VantorelLabel text={title ?? ''} size="paragraph500" maxLines={1} overflow="ellipsis" />
      </SectionLayout>
    );
  });
}
