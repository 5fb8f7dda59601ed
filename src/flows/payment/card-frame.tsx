import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { configurationProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { openFrameChannel } from '#platform/frame-channel';
import { useWatch } from '#state/react';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import styles from './card-frame.module.css';

interface Props {
  hostedTokenizationUrl: string;
  /** With what the payment service made of the card that was typed in. */
  onCard: (token: string) => void;
}

/** The payment service's own page for a new card: its number never reaches the app. */
export function CardFrame({ hostedTokenizationUrl, onCard }: Props) {
  const s = useTexts();
  const frame = useRef<HTMLIFrameElement>(null);
  const address = useWatch(
    configurationProvider,
    ({ apiPaymentBaseUrl }) => `${apiPaymentBaseUrl}/mobile-template`,
  );
  const [loads, setLoads] = useState(0);

  const hear = useEffectEvent((message: unknown) => {
    const { channel, text } = (message ?? {}) as { channel?: unknown; text?: unknown };
    if (typeof text !== 'string') return;
    if (channel === 'SuccessChannel') {
      frame.current!.blur();
      onCard(text);
    } else if (channel === 'ErrorChannel') {
      NotificationSnackBar.showAsToast((s) => s.warning, 'error', { bodyMessage: text, leftIcon: 'warning' });
    }
  });

  useEffect(() => {
    if (loads === 0) return;
    const channel = openFrameChannel(frame.current!, new URL(address).origin, (message) => hear(message));
    channel.send({ call: 'translateButton', args: [s.creditCardAddButton] });
    channel.send({ call: 'tokenize', args: [hostedTokenizationUrl] });
    return channel.close;
  }, [loads, address, hostedTokenizationUrl, s]);

  return (
    <iframe
      ref={frame}
      className={styles.frame}
      title={s.creditCardTitle}
      src={address}
      onLoad={() => setLoads((count) => count + 1)}
    />
  );
}
