import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { configurationProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { type FrameChannel, openFrameChannel } from '#platform/frame-channel';
import { useWatch } from '#state/react';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { ErrorLayout } from '#theme/pages/error-layout';
import { StepLoader } from '../step-layout';
import styles from './card-frame.module.css';

/** What `phone/card.html` says: how far the card page is, or what that page has said itself. */
interface Message {
  cardPage?: 'loading' | 'loaded' | 'failed';
  channel?: 'SuccessChannel' | 'ErrorChannel';
  text?: string;
}

type Stage = 'opening' | 'silent' | NonNullable<Message['cardPage']>;

/** How long each may last, in milliseconds. A frame that has loaded something else stays silent. */
const patience: Partial<Record<Stage, number>> = { opening: 30_000, silent: 3000, loading: 30_000 };

interface Props {
  hostedTokenizationUrl: string;
  /** With what the payment service made of the card that was typed in. */
  onCard: (token: string) => void;
  onRetry: () => void;
}

/** The payment service's own page for a new card: its number never reaches the app. */
export function CardFrame({ hostedTokenizationUrl, onCard, onRetry }: Props) {
  const s = useTexts();
  const frame = useRef<HTMLIFrameElement>(null);
  const address = useWatch(
    configurationProvider,
    ({ apiPaymentBaseUrl }) => `${apiPaymentBaseUrl}/app-card.html`,
  );
  const [stage, setStage] = useState<Stage>('opening');
  const hideRefusal = useRef(() => {});

  const hear = useEffectEvent((message: unknown, { send }: FrameChannel) => {
    const { cardPage, channel, text = '' } = (message ?? {}) as Message;
    // The last word of a frame that was given up changes nothing.
    if (cardPage) setStage((current) => (current === 'failed' ? current : cardPage));
    if (cardPage === 'loaded') send({ button: s.creditCardAddButton, tokenization: hostedTokenizationUrl });
    if (channel) hideRefusal.current();
    if (channel === 'SuccessChannel') {
      frame.current!.blur();
      onCard(text);
    } else if (channel === 'ErrorChannel') {
      hideRefusal.current = NotificationSnackBar.showAsToast((s) => s.warning, 'error', {
        bodyMessage: text,
        leftIcon: 'warning',
      });
    }
  });

  // Before the frame can say its first word.
  useLayoutEffect(() => {
    const channel = openFrameChannel(frame.current!, new URL(address).origin, (message) =>
      hear(message, channel),
    );
    return channel.close;
  }, [address]);

  useEffect(() => {
    const time = patience[stage];
    if (time === undefined) return;
    const timer = setTimeout(() => setStage('failed'), time);
    return () => clearTimeout(timer);
  }, [stage]);

  if (stage === 'failed') return <ErrorLayout onRetry={onRetry} />;
  return (
    <div className={styles.box}>
      {stage !== 'loaded' && <StepLoader />}
      <iframe
        ref={frame}
        className={styles.frame}
        data-loaded={stage === 'loaded' || undefined}
        title={s.creditCardTitle}
        src={address}
        onLoad={() => setStage((current) => (current === 'opening' ? 'silent' : current))}
      />
    </div>
  );
}
