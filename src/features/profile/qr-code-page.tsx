/*
 * Draws the id of the signed-in user as a QR code under a short description. The generator library
 * is imported on demand, so the white frame can stand empty until it has arrived. The code then
 * becomes one SVG path, worked out again only when the text or the generator changes.
 */
import { useMemo } from 'react';
import { authUserIdProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { onDemand } from '#platform/on-demand';
import { useOnDemand, useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { ProfilePage } from './profile-page';
import styles from './qr-code-page.module.css';

const loadGenerator = onDemand(async () => (await import('qrcode-generator')).default);

/** What the user shows in the auction room to get a paddle. */
export function QrCodePage() {
  const s = useTexts();
  // Without an id the page shows just its description.
  const userId = useWatch(authUserIdProvider);
  return (
    <ProfilePage title={s.qrCodePageTitle}>
      <div className={styles.content}>
        <VantorelLabel text={s.qrCodePageDescription} size="paragraph500" as="p" />
        {userId !== undefined && <QrCode text={`qrcode-brisel-${userId}`} />}
      </div>
    </ProfilePage>
  );
}

/** In px, around the code: scanners need it white. */
const quietZone = 10;

function QrCode({ text }: { text: string }) {
  const generate = useOnDemand(loadGenerator);
  const code = useMemo(() => {
    if (!generate) return undefined;
    // The smallest version that holds the text.
    const code = generate(0, 'L');
    // The data must be added before make, which lays out the modules; their count and colours are
    // read after it.
    code.addData(text);
    code.make();
    const size = code.getModuleCount();
    // Each dark module becomes a square of 1 by 1: row 2, column 5 gives "M5 2h1v1h-1z", with the
    // column first because it is the x. Light modules add nothing and let the background through.
    const rows = Array.from({ length: size }, (_, row) =>
      Array.from({ length: size }, (_, column) =>
        code.isDark(row, column) ? `M${column} ${row}h1v1h-1z` : '',
      ).join(''),
    );
    // The size goes into the viewBox, so one unit of the path is one module, whatever size the
    // code is drawn at.
    return { size, path: rows.join('') };
  }, [generate, text]);
  return (
    <div className={styles.code} style={{ padding: quietZone }}>
      {code && (
        <svg
          viewBox={`0 0 ${code.size} ${code.size}`}
          shapeRendering="crispEdges"
          role="img"
          aria-label={text}
        >
          <path d={code.path} />
        </svg>
      )}
    </div>
  );
}
