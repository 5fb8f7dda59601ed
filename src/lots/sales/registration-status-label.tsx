/*
 * Watches a sale's registration state and turns it into a coloured label, a loader or nothing. The
 * component deals with loading and missing values, then hands the state to a plain function that
 * picks text and colour together. The mode chooses between a long and a short wording where both
 * exist.
 */
import type { SaleContext } from '#domain/sale-context';
import { type S, useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { type SaleRegistrationState, saleRegistrationProvider } from '#stores/bidding/registrations';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { colors } from '#theme/colors';

export type RegistrationStatusLabelMode = 'regular' | 'short';

interface Props {
  sale: SaleContext;
  mode: RegistrationStatusLabelMode;
  textAlign?: 'start' | 'center' | 'end';
}

/** How far the user's registration for a sale has come, in a word or two. */
export function RegistrationStatusLabel({ sale, mode, textAlign }: Props) {
  const s = useTexts();
  const state = useWatch(saleRegistrationProvider(sale));
  // Loading is told apart from having no status: the first shows a loader, the second renders
  // nothing.
  if (state.kind === 'loading') {
    return (
      <div aria-busy style={{ display: 'grid', placeItems: 'center' }}>
        <VantorelLoader size="regular" />
      </div>
    );
  }
  const wording = state.value && wordingOf(state.value, s, mode === 'short');
  if (!wording) return null;
  const [text, color] = wording;
  return <VantorelLabel text={text} color={color} size="paragraph500" medium textAlign={textAlign} />;
}

/**
 * Returns text and colour as a pair, or undefined when the state has no wording. For example,
 * 'ended' in short mode gives registrationShortStatusEnded in the error colour.
 */
function wordingOf({ kind }: SaleRegistrationState, s: S, isShort: boolean): [string, string] | undefined {
  switch (kind) {
    case 'ended':
      return [isShort ? s.registrationShortStatusEnded : s.registrationStatusEnded, colors.textError];
    case 'awaitingVerification':
      return [isShort ? s.registrationShortStatusPending : s.registrationStatusPending, colors.warning];
    // This state and 'missingInformations' share one text in both modes; the colour alone tells
    // them apart.
    case 'incompleteAccount':
      return [s.missingInformations, colors.textPrimary];
    case 'missingInformations':
      return [s.missingInformations, colors.warning];
    case 'alreadyRegistered':
      return [isShort ? s.registrationShortStatusRegistered : s.registrationStatusRegistered, colors.success];
    case 'alreadyPreRegistered':
      return [
        isShort ? s.registrationShortStatusPreRegistered : s.registrationStatusPreRegistered,
        colors.warning,
      ];
    case 'rejected':
      return [isShort ? s.registrationShortStatusRejected : s.registrationStatusRejected, colors.grey200];
    case 'closed':
      return [isShort ? s.registrationShortStatusClosed : s.registrationStatusClosed, colors.grey200];
    // In these states the user still has a step to take, so there is no status to word and the
    // label disappears.
    case 'notAuthenticated':
    case 'waitingPayment':
    case 'canRegister':
      return undefined;
  }
}
