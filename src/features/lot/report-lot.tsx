/*
 * Lets a signed-in user report a lot from a bottom sheet. A category is picked first, which brings
 * up its reasons, and a reason enables the button. Sending goes through the authenticated API:
 * success closes the sheet with a snack bar, while failure leaves it open with the choices kept
 * for another try.
 */
import { useState } from 'react';
import type { DozLot } from '#backend/api/lot';
import { ReportReasonReason, ReportRequest } from '#backend/api/report';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { isAuthenticatedProvider } from '#backend/session';
import { LotContext } from '#domain/lot-context';
import { showable } from '#domain/showable';
import { type S, useTexts } from '#l10n/s';
import { LotInfoInDialog } from '#lots/lot-info-in-dialog';
import { useLayer, useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { showSnackBarOnSuccess } from '#theme/layers/snack-bar';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { SectionLayout } from './document-section';
import styles from './report-lot.module.css';

/**
 * Marks that nothing is chosen, for the category and the reason alike, so no real value may equal
 * it.
 */
const none = '';

/** What can be wrong with a lot, by category: the text's key and what the house calls it. */
const categories = {
  offensive: {
    nazism: 'NAZISM',
    humanRemains: 'HUMAN_REMAINS',
    slavery: 'SLAVERY',
    pornography: 'SEXUAL',
    violence: 'VIOLENCE',
    drugs: 'DRUGS',
  },
  copyright: {
    illegalObject: 'ILLEGAL',
    counterfeit: 'COUNTERFEIT',
    authenticityDoubt: 'AUTHENTICITY_DOUBT',
    unauthorizedReproduction: 'UNAUTHORIZED_REPRODUCTION',
  },
  practice: {
    ambiguousDescription: 'AMBIGUOUS_DESC',
    insufficientDescription: 'INSUFFICIENT_DESC',
    misleadingDescription: 'MISLEADING_DESC',
    authenticityResponsibility: 'RESPONSIBILITY_DENIAL',
  },
} as const satisfies Record<string, Partial<Record<keyof S, string>>>;

type Category = keyof typeof categories | typeof none;

const reasonsOf = (category: Category, s: S): [text: string, reason: string][] =>
  category === none
    ? []
    : Object.entries(categories[category]).map(([key, reason]) => [s[key as keyof S] as string, reason]);

/** Lets signed-in users tell the house that a lot is not as it should be. */
export function ReportLotCta({ lot }: { lot: DozLot }) {
  const s = useTexts();
  const navigator = useNavigator();
  const isSignedIn = useWatch(isAuthenticatedProvider);
  // Stands below the hooks, which have to run whether or not the user is signed in.
  if (!isSignedIn) return null;
  const open = () =>
    VantorelBottomSheet.show(navigator, {
      title: (s) => s.lotReportTitle,
      builder: () => <ReportModal lot={lot} />,
    });
  return (
    <SectionLayout onTap={() => void open()}>
      <VantorelIcon icon="flag" />
      <VantorelLabel text={s.lotReportTitle.toUpperCase()} size="paragraph500" />
    </SectionLayout>
  );
}

/**
 * Just the lot's summary hangs on `showable`. The selectors need no more than the id, so a lot
 * that has no summary can be reported all the same.
 */
export function ReportModal({ lot }: { lot: DozLot }) {
  return (
    <div className={styles.sheet}>
      {showable([lot], LotContext.fromDozLot).map((context) => (
        <LotInfoInDialog key={lot.id} lot={context} withFavorite={false} />
      ))}
      <Selectors lotId={lot.id} />
    </div>
  );
}

function Selectors({ lotId }: { lotId: number }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // Names this sheet, so that it is the one closed after the wait, whatever has been opened on top
  // of it by then.
  const { id } = useLayer();
  const [category, setCategory] = useState<Category>(none);
  // Belongs to the chosen category and has to be reset along with it.
  const [reason, setReason] = useState(none);
  // Undefined until the first try. Success needs no state, as the sheet closes.
  const [progress, setProgress] = useState<'sending' | 'failed'>();
  const isSending = progress === 'sending';

  const send = async () => {
    setProgress('sending');
    // Getting the API and building the request are inside too, so that a failure of either also
    // ends in 'failed' and not in a loader that never stops.
    try {
      const api = await container.read(authenticatedApisProvider).deprecatedLotApi;
      const body = ReportRequest.build({ lotId, reason: ReportReasonReason.valueOf(reason) });
      await api.lotReportPost({ body });
    } catch {
      setProgress('failed');
      return;
    }
    // Reached once the post has gone through, as the failed branch returns.
    showSnackBarOnSuccess(
      (s) => s.successReportTitle,
      (s) => s.successReportBody,
    );
    navigator.close(id);
  };

  // The text is the key and the category the value once this becomes a Map, so two equal texts
  // would merge into one entry. The order is kept, with the prompt first.
  const all: [string, Category][] = [
    [s.pickreportCategories, none],
    [s.offensiveObject, 'offensive'],
    [s.copyright, 'copyright'],
    [s.auctionhousePractices, 'practice'],
  ];
  // While sending, both selectors are disabled and a loader replaces the button, so neither the
  // choice can change nor a second report go out.
  return (
    <>
      <div className={styles.selectors}>
        <VantorelLabel text={s.reportCategories} size="paragraph500" />
        <VantorelSelectorInput<Category>
          aria-label={s.reportCategories}
          initialValue={none}
          items={new Map(all)}
          enabled={!isSending}
          onChanged={(next) => {
            setCategory(next);
            // Without this, going from 'offensive' with 'DRUGS' to 'practice' would leave the
            // button enabled and send 'DRUGS'. The second selector has the category as its key, so
            // it is made anew and starts from the prompt again.
            setReason(none);
          }}
        />
        <AnimatedSizeSwitcher duration={100}>
          {category === none ? null : (
            <VantorelSelectorInput
              key={category}
              aria-label={s.pickreportReason}
              initialValue={reason}
              items={new Map([[s.pickreportReason, none], ...reasonsOf(category, s)])}
              enabled={!isSending}
              onChanged={setReason}
            />
          )}
        </AnimatedSizeSwitcher>
        {progress === 'failed' && (
          <VantorelLabel text={s.errorWhileLoadingPleaseRetry} size="paragraph500" color={colors.textError} />
        )}
      </div>
      {isSending ? (
        <div className={styles.loader} aria-busy>
          <VantorelLoader size="regular" />
        </div>
      ) : (
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.lotReportTitle}
          enabled={reason !== none}
          onTap={() => void send()}
        />
      )}
    </>
  );
}
