/*
 * Shows a bottom sheet to people who can't get on with a company, offering a personal account or
 * one other way. Both exported sheets are made by the same opener and differ only in their texts
 * and in that other way. Switching goes through the company notifier, and only its success tells
 * the flow and closes the sheet.
 */
import { type S, useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { openOutside } from '#platform/outside';
import { useContainer, useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { companyInformationNotifierProvider } from './company-information';
import styles from './company-steps.module.css';

interface Props {
  /**
   * A function and not a string, because the sheets are defined when the module loads, before the
   * texts of the user's language are at hand.
   */
  text: (s: S) => string;
  /** The way on that keeps the account a professional's. */
  other: { label: (s: S) => string; icon?: 'email'; act?: () => void };
  onSwitchedToPersonal: () => void;
}

/**
 * Works in two steps: the first call fixes title and content at module load, the second opens the
 * sheet with the navigator and callback of whoever shows it.
 */
const opener =
  (title: (s: S) => string, content: Omit<Props, 'onSwitchedToPersonal'>) =>
  (navigator: Navigator, onSwitchedToPersonal: () => void) =>
    void VantorelBottomSheet.show(navigator, {
      title,
      shrinkWrap: false,
      builder: () => <UnfindableSheet {...content} onSwitchedToPersonal={onSwitchedToPersonal} />,
    });

/** For whom the registers don't have the company. */
export const UnfindableCompanySheet = {
  show: opener((s) => s.unfindableCompanyTitle, {
    text: (s) => s.unfindableCompanyDescription,
    other: { label: (s) => s.backToSearchCta },
  }),
};

/** For whom the company has as nobody who leads it. */
export const UnfindableExecutiveSheet = {
  show: opener((s) => s.unfindableExecutiveTitle, {
    text: (s) => s.unfindableExecutiveDescription,
    other: {
      label: (s) => s.unfindableExecutiveContactCta,
      icon: 'email',
      act: () => void openOutside('mailto:'),
    },
  }),
};

function UnfindableSheet({ text, other, onSwitchedToPersonal }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  // The id of the layer this sheet lies in, so that it closes itself by name even after the wait
  // for the switch.
  const { id } = useLayer();
  const notifier = useContainer().read(companyInformationNotifierProvider.notifier);
  // Data that is loading again means the notifier is busy, which the button shows as a spinner.
  // The selector keeps other changes of the state from rendering the sheet.
  const isSwitching = useWatch(
    companyInformationNotifierProvider,
    (state) => state.kind === 'data' && state.isLoading,
  );
  const switchToPersonal = async () => {
    // When the switch does not succeed, the sheet stays open and the flow hears nothing, so the
    // user can try again or take the other way.
    if (!(await notifier.switchToPersonalAccount())) return;
    onSwitchedToPersonal();
    navigator.close(id);
  };
  return (
    <div className={styles.sheet}>
      <VantorelLabel as="p" size="paragraph500" text={text(s)} />
      <VantorelButton
        type="primary"
        size="expanded"
        rounded
        label={s.createPersonalAccountCta}
        loading={isSwitching}
        onTap={() => void switchToPersonal()}
      />
      <VantorelButton
        type="outlined"
        size="expanded"
        rounded
        label={other.label(s)}
        leadingIcon={other.icon}
        onTap={() => {
          // Without an act, as for a company that can't be found, the button just closes the sheet
          // and the search underneath is there again.
          other.act?.();
          navigator.close(id);
        }}
      />
    </div>
  );
}
