import type { I18nSaleLang } from '#backend/api/sale';
import { shortApiLangProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { SafeHtml } from '#theme/basics/safe-html';
import { colors } from '#theme/colors';
import styles from './sale-terms.module.css';

interface Props {
  /** HTML, written by the auctioneer. */
  conditions: string | undefined;
  language: I18nSaleLang | undefined;
}

/** A sale's terms, with a notice when they are not in the user's language. Without terms there is nothing. */
export function SaleTerms({ conditions, language }: Props) {
  const s = useTexts();
  const own = useWatch(shortApiLangProvider);
  if (!conditions) return null;
  return (
    <div className={styles.terms}>
      {language?.name.toLowerCase() !== own && (
        <VantorelLabel text={s.cvgLanguageDisclaimer} size="paragraph500" color={colors.grey200} as="p" />
      )}
      <SafeHtml text={conditions} />
    </div>
  );
}
