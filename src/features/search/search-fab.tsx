import { useState } from 'react';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { GenericErrorReason } from '#state/paginated';
import type { Query } from '#state/query';
import { useContainer, useWatch } from '#state/react';
import { postAlertNotifierProvider } from '#stores/user/post-alert';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { Floating } from '#theme/scrolling/floating';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollingFabAnimated } from '#theme/scrolling/scrolling-fab';
import styles from './search-fab.module.css';

const isRunning = (state: Query<void>) => state.kind === 'loading' && state.loadingState.kind === 'fetching';

/** Offers to tell the user about new lots that match the text of the search. */
export function SearchFab({ query, scroll }: { query: string; scroll: ScrollController }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const signIn = useDoor('signIn');
  const tellDuplicate = useDoor('duplicateAlert');
  // The text for which there is an alert now.
  const [done, setDone] = useState<string>();
  const isPosting = useWatch(postAlertNotifierProvider, isRunning);

  const create = async () => {
    // Right after the start the stored session may still be read.
    await container.read(sessionRestoredProvider.future);
    if (!container.read(isAuthenticatedProvider)) return signIn();
    if (isRunning(container.read(postAlertNotifierProvider))) return;
    const isCreated = await container.read(postAlertNotifierProvider.notifier).postNewAlert(query);
    const state = container.read(postAlertNotifierProvider);
    if (state.kind === 'error' && state.error === GenericErrorReason.duplicate) return tellDuplicate(query);
    if (!isCreated) {
      showSnackBarError((s) => s.queryErrorUnknown, { ctaCallBack: () => void create() });
      return;
    }
    setDone(query);
    await VantorelBottomSheet.show(navigator, {
      title: (s) => s.alertCreated,
      builder: () => <SuccessAlertCreationDialog query={query} />,
    });
  };
  if (done === query) return null;
  const label = s.createAlertOn(query);
  return (
    <Floating side="start">
      <ScrollingFabAnimated
        scrollController={scroll}
        aria-label={label}
        label={
          <VantorelLabel
            text={label}
            size="paragraph500"
            medium
            maxLines={1}
            overflow="ellipsis"
            className={styles.label}
            color={colors.textOnAccent}
          />
        }
        icon={<span className={styles.bell}>{!isPosting && <VantorelIcon icon="bell" size={20} />}</span>}
        onTap={() => void create()}
      />
    </Floating>
  );
}

function SuccessAlertCreationDialog({ query }: { query: string }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  return (
    <div className={styles.dialog}>
      <VantorelLabel text={query} size="paragraph400" medium />
      <VantorelLabel text={s.alertCreatedDescription} size="paragraph500" as="p" />
      <VantorelGap spacing={16} />
      <VantorelButton type="primary" size="expanded" label={s.carryOn} onTap={() => navigator.close(id)} />
    </div>
  );
}
