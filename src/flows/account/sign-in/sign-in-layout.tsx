/*
 * Opens the sign-in sheet and steers what follows it. A visitor sees SignInLayout, which can put
 * the AuthStepper sheet on top for a sign-up or for steps still open after a sign-in, while a user
 * who is already signed in gets the stepper directly. When the stepper closes, the session decides
 * whether the sign-in sheet closes too, and an address handed back fills the form again.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { RegistrationInfoStatusEnum } from '#backend/api/registration';
import { isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { Flavor, flavorProvider } from '#configuration/configuration';
import type { Behind } from '#domain/doors';
import type { LotContext } from '#domain/lot-context';
import type { SaleContext } from '#domain/sale-context';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { drafts } from '#platform/drafts';
import { useContainer, useWatch } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelIconButton } from '#theme/controls/icon-button';
import { VantorelCupertinoSheet } from '#theme/layers/cupertino-sheet';
import { VantorelTheme } from '#theme/theme';
import { AuthStepper } from '../auth-stepper';
import { SignInForm } from './sign-in-form';
import styles from './sign-in-layout.module.css';

interface Props {
  sale?: SaleContext;
  lot?: LotContext;
}

/**
 * Resolves when the sheet has closed. The session is read a second time at the end, because the
 * answer from the start may have changed while the sheet was open.
 */
export const openSignIn: Behind<'signIn'> = async (ref, from = {}) => {
  const isSignedIn = ref.read(isAuthenticatedProvider);
  // What the account lacks may have changed elsewhere.
  if (isSignedIn) ref.invalidate(userDetailsProvider);
  const Content = isSignedIn ? AuthStepper : SignInLayout;
  await VantorelCupertinoSheet.show(ref.read(navigatorProvider), { child: <Content {...from} /> });
  return ref.read(isAuthenticatedProvider);
};

/** The way in, with the ways to an account and to a new password. */
function SignInLayout({ sale, lot }: Props) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const image = VantorelTheme.of().imageURIs.accountImage;
  const isMainBrand = useWatch(flavorProvider) === Flavor.briselLive;
  // Also serves as the key of SignInForm: a new address remounts the form, which reads its initial
  // address at mount only.
  const [email, setEmail] = useState<string>();
  const close = () => navigator.close(id);

  // The sale is passed on in every case, the lot only when the caller names it. The sheet may
  // close with an address, as SignUpForm does for an account that exists already; without a
  // session that address goes into the form, and without an address this page stays as it was.
  const openSteps = async (start: Props & { email?: string }) => {
    const child = <AuthStepper sale={sale} {...start} onClose={close} />;
    const known = await VantorelCupertinoSheet.show<string>(navigator, { child });
    if (container.read(isAuthenticatedProvider)) close();
    else if (known) setEmail(known);
  };

  // Runs inside the try of SignInForm, so a failed load of the registrations shows up there as an
  // unknown error with a retry. Without a sale there is nothing more to ask and the sheet closes.
  const goOn = async () => {
    if (sale) {
      const registrations = await container.read(registrationsProvider.future);
      // A sale without a registration leaves status undefined, which differs from VALID and so
      // leads to the steps just like a registration in another state.
      const { status } = registrations.find(({ saleId }) => saleId === sale.id) ?? {};
      // The user may have closed this sheet while the registrations were loading; the steps must
      // not open over whatever is shown by then.
      const isOpen = navigator.live.some((layer) => layer.id === id);
      if (isOpen && status !== RegistrationInfoStatusEnum.VALID) return void openSteps({ lot });
    }
    close();
  };

  // Looked up once, at the first render, so drafts stored or dropped later neither trigger nor
  // cancel the resumption.
  const [wasSigningUp] = useState(() => drafts.all().steps !== undefined);
  // As an effect event it calls the current openSteps without being a dependency; otherwise the
  // function, new on each render, would run the effect again and open further sheets.
  const resume = useEffectEvent(() => openSteps({ lot }));
  useEffect(() => {
    if (wasSigningUp) void resume();
  }, [wasSigningUp]);

  return (
    <div
      className={styles.layout}
      style={{ backgroundImage: `linear-gradient(rgb(0 0 0 / 39%) 0 0), url("${image}")` }}
    >
      <div className={styles.panel}>
        {isMainBrand ? (
          <VantorelIcon icon="brisel" size={40} color={colors.brand} />
        ) : (
          <VantorelIcon icon="corvalet" size={50} blendMode="dstIn" />
        )}
        <VantorelLabel as="h1" text={s.signInLogoTitle} size="titleEdito" textAlign="center" />
        <div className={styles.block}>
          <SignInForm
            key={email}
            initialEmail={email}
            onSignedIn={goOn}
            onUserNotFound={(typed) => void openSteps({ lot, email: typed })}
          />
          <div className={styles.others}>
            <VantorelDivider
              label={<VantorelLabel text={s.or} size="paragraph500" className={styles.or} />}
            />
            <VantorelButton
              type="outlined"
              size="expanded"
              rounded
              label={s.signUp}
              onTap={() => void openSteps({})}
            />
          </div>
        </div>
      </div>
      <div className={styles.close}>
        <VantorelIconButton
          icon="cross"
          circular
          backgroundColor={colors.grey900}
          aria-label={s.close}
          onTap={close}
        />
      </div>
    </div>
  );
}
