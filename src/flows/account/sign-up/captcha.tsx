/*
 * Shows a captcha when the backend demands one and reports its token to the parent.
 * TurnstileCaptcha decides between nothing, an error view and the widget; Widget ties the
 * imperative captcha to the life of a component. The parent holds the token and clears it once
 * used, which makes the widget fetch another. For places without a form, askCaptcha wraps the same
 * component in a popup that closes with the first token.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { authServiceProvider } from '#backend/auth-service';
import { configurationProvider } from '#configuration/configuration';
import { GenericErrorView } from '#lots/lists/generic-error-view';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { showCaptcha } from '#platform/turnstile';
import { asyncProvider, dataOf } from '#state/async';
import { GenericErrorReason } from '#state/paginated';
import { useContainer, useWatch } from '#state/react';
import { VantorelPopup } from '#theme/layers/popup';
import styles from './captcha.module.css';

/** Whether the house wants to know that it deals with a person. */
export const requiresCaptchaProvider = asyncProvider(
  async (ref) => (await ref.watch(authServiceProvider.future)).requiresCaptchaOnSignUp(),
  { keepAlive: true },
);

interface Props {
  /** The one at hand. It is good once: when it is gone, another is asked for. */
  token: string | undefined;
  onToken: (token: string | undefined) => void;
}

/** Nothing unless the house demands it. */
export function TurnstileCaptcha(props: Props) {
  const container = useContainer();
  const required = useWatch(requiresCaptchaProvider);
  const [isMissing, setMissing] = useState(false);
  // Clears the local failure and has the demand asked for again, since either of them can be what
  // brought up the error view.
  const askAgain = () => {
    setMissing(false);
    container.invalidate(requiresCaptchaProvider);
  };
  if (isMissing || required.kind === 'error')
    return <GenericErrorView reason={GenericErrorReason.unknown} onRetry={askAgain} />;
  // Draws the widget on a positive answer only; an answer that is still pending shows nothing as
  // well.
  if (!dataOf(required)) return null;
  return <Widget {...props} onMissing={() => setMissing(true)} onError={askAgain} />;
}

interface WidgetProps extends Props {
  /** Its script did not arrive. */
  onMissing: () => void;
  onError: () => void;
}

function Widget({ token, ...given }: WidgetProps) {
  const { captchaSiteKey: sitekey, captchaBaseUrl: site } = useWatch(configurationProvider);
  const box = useRef<HTMLDivElement>(null);
  // Stays undefined until the captcha has loaded, so a renewal asked for before that does nothing.
  const renew = useRef<() => void>(undefined);
  // Effect events reach the parent's latest callbacks without being dependencies, so a render of
  // the parent does not tear down the captcha and draw a new one.
  const tell = useEffectEvent((next: string | undefined) => given.onToken(next));
  const fail = useEffectEvent((how: 'onMissing' | 'onError') => given[how]());

  useEffect(() => {
    let remove: (() => void) | undefined;
    let isGone = false;
    showCaptcha(box.current!, site, {
      sitekey,
      onToken: (next) => tell(next),
      onError: () => fail('onError'),
    }).then(
      (captcha) => {
        // The component went away while the captcha was loading. The cleanup had nothing to remove
        // at that time, so it is removed here.
        if (isGone) captcha.remove();
        renew.current = captcha.renew;
        remove = captcha.remove;
      },
      () => !isGone && fail('onMissing'),
    );
    return () => {
      isGone = true;
      remove?.();
    };
  }, [sitekey, site]);

  // Renews only on the step from a token to none. At mount the token may be undefined too, but the
  // captcha is just being drawn: undefined, 'abc', undefined gives one renewal, at the last step.
  const hadToken = useRef(false);
  useEffect(() => {
    if (hadToken.current && token === undefined) renew.current?.();
    hadToken.current = token !== undefined;
  }, [token]);

  return <div ref={box} className={styles.widget} />;
}

interface Passed {
  /** Absent when none is demanded any more. */
  token?: string;
}

/** Asks in a popup; nothing when the user leaves it. */
export const askCaptcha = (navigator: Navigator, title: string) =>
  VantorelPopup.show<Passed>(navigator, { title, child: <TurnstileCaptchaModal />, dismissible: false });

function TurnstileCaptchaModal() {
  const navigator = useNavigator();
  const { id } = useLayer();
  // A pending answer counts as needed, so the popup closes early only on a definite no. It then
  // passes an empty object, which the caller can tell from the undefined of a user who left.
  const isNeeded = useWatch(requiresCaptchaProvider, (state) => dataOf(state) !== false);
  useEffect(() => {
    if (!isNeeded) navigator.close(id, {} satisfies Passed);
  }, [isNeeded, id, navigator]);
  return (
    <TurnstileCaptcha
      token={undefined}
      onToken={(token) => token && navigator.close(id, { token } satisfies Passed)}
    />
  );
}
