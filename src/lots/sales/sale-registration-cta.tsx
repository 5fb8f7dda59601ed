/*
 * Maps a sale's registration state to one button, or to nothing. The button leads to the sign-in
 * steps, to the registration dialog or, once registered, to raising the limit. Where the state
 * alone cannot decide between steps and dialog, the tap handler looks up the account's remaining
 * steps first. Size and styles come from the caller, so a card and a page can share the same
 * logic.
 */
import { type RegistrationActionOrigin, useDoor } from '#domain/doors';
import type { SaleContext } from '#domain/sale-context';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import {
  getSaleRegistrationProvider,
  RegistrationExtension,
  saleRegistrationProvider,
} from '#stores/bidding/registrations';
import { authStepsProvider } from '#stores/user/auth-steps';
import { VantorelButton, type VantorelButtonType } from '#theme/controls/button';
import { CoverageButton } from './coverage-button';

export interface RegistrationButtonStyle {
  type?: VantorelButtonType;
  labelColor?: string;
  borderColor?: string;
}

export interface RegistrationButtonStyles {
  /** Of buttons that begin a registration. */
  register?: RegistrationButtonStyle;
  /** Of buttons that complete one. */
  finalize?: RegistrationButtonStyle;
}

interface Props {
  sale: SaleContext;
  origin: RegistrationActionOrigin;
  isSmall?: boolean;
  styles?: RegistrationButtonStyles;
}

/** The next step on the user's way to bidding in a sale; nothing when there is none. */
export function SaleRegistrationCta({ sale, origin, isSmall = false, styles = {} }: Props) {
  const s = useTexts();
  const container = useContainer();
  const signIn = useDoor('signIn');
  const registerForSale = useDoor('registerForSale');
  const state = dataOf(useWatch(saleRegistrationProvider(sale)));

  const openSteps = () => signIn({ sale });
  const openDialog = () => registerForSale({ sale, origin });
  // A complete account can still miss something for this sale, such as a card that is valid for long enough.
  const complete = async () => {
    // Read at tap time. An empty list opens the dialog; a list with one step opens the steps, and
    // so does a failed lookup, since undefined has no length equal to 0.
    const steps = await container.read(authStepsProvider.future).catch(() => undefined);
    await (steps?.length === 0 ? openDialog() : openSteps());
  };

  // Builds the button for the registering and finalizing cases; a caller that passes no style gets
  // the primary type.
  const button = (
    label: string,
    style: RegistrationButtonStyle | undefined,
    open: () => Promise<unknown>,
  ) => (
    <VantorelButton
      type={style?.type ?? 'primary'}
      textColor={style?.labelColor}
      borderColor={style?.borderColor}
      label={label}
      onTap={() => void open()}
      {...(isSmall
        ? { height: 28, size: 'scaledDown', labelSize: 'button600', medium: true }
        : { size: 'expanded', labelSize: 'button500', rounded: true })}
    />
  );
  // Several states share a label but not a destination: 'canRegister' opens the dialog, while a
  // guest or an incomplete account goes through the steps.
  switch (state?.kind) {
    case 'canRegister':
      return button(
        sale.type === 'endless' ? s.labelBid : s.registrationSmallCtaRegister,
        styles.register,
        openDialog,
      );
    case 'notAuthenticated':
    case 'incompleteAccount':
      return button(s.registrationSmallCtaRegister, styles.register, openSteps);
    case 'missingInformations':
      return button(s.registrationSmallCtaFinalize, styles.finalize, complete);
    case 'waitingPayment':
      return button(s.registrationSmallCtaFinalize, styles.finalize, openDialog);
    case 'alreadyRegistered':
      // The small variant leaves this out; SaleCard shows a status label for registered users
      // instead.
      return isSmall ? null : <RaiseLimit saleId={sale.id} />;
    case 'alreadyPreRegistered':
    case 'awaitingVerification':
    case 'closed':
    case 'ended':
    case 'rejected':
    case undefined:
      return null;
  }
}

/** Not before the day from which deposits can be paid. */
function RaiseLimit({ saleId }: { saleId: number }) {
  const registration = dataOf(useWatch(getSaleRegistrationProvider(saleId)));
  // A missing registration or start date does not count as too early; CoverageButton then decides
  // by itself whether to render. With a start one hour ahead, nothing is shown.
  const isTooEarly =
    registration?.depositStartDate !== undefined &&
    !RegistrationExtension.isAfterDepositStartDate(registration);
  return isTooEarly ? null : <CoverageButton saleId={saleId} />;
}
