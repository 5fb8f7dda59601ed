/*
 * Draws the page on which a sale's room is visited: a loader, an error with a retry, or the
 * picture, under a header with the banner and the controls. The sale id is read from the route
 * once and then lives in state, so choosing another room swaps the provider and the picture
 * without navigating. The picture reports back through callbacks: a load unfolds the banner, a
 * failure marks the answer as faulty.
 */
import { useEffect, useState } from 'react';
import { useHelperPopup } from '#lots/show-helper-popup';
import { useParams } from '#navigation/react';
import { Logger } from '#platform/log';
import { retryDelay } from '#platform/timer';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { salesPlanningProvider } from '#stores/catalogue/sales-planning';
import { VantorelCircularLoader } from '#theme/basics/circular-loader';
import { ErrorV360 } from './error-v360';
import styles from './exhibition-layout.module.css';
import { ExpoBanner, useBanner } from './expo-banner';
import { expoV360Provider } from './expo-v360';
import { InteractiveExpo } from './interactive-expo';
import { BackButtonWidget, ToggleGyroscopeButtonWidget } from './round-buttons';
import { SwapRoomDropDown } from './swap-room-drop-down';

const logger = new Logger('exhibition');

/** Asks which rooms can be visited until the house has told. */
function useRooms() {
  const container = useContainer();
  useEffect(() => {
    let isOpen = true;
    // Starts itself again after each failure and ends with the first success.
    const load = async () => {
      try {
        await container.read(salesPlanningProvider.notifier).getCurrentExposWithV360();
      } catch (error) {
        logger.warning('The rooms did not load', error);
        // The flag is read when the timer fires, so a page that has closed asks no more although
        // its timer still runs out.
        setTimeout(() => isOpen && void load(), retryDelay());
      }
    };
    void load();
    return () => {
      isOpen = false;
    };
  }, [container]);
}

/** A walk through the room in which a sale's lots are on display, and on to the other rooms. */
export function ExhibitionLayout() {
  const container = useContainer();
  const [saleId, updateSaleId] = useState(String(useParams('ExhibitionLayout').saleId ?? ''));
  const provider = expoV360Provider(Number(saleId));
  const answer = useWatch(provider);
  const [faulty, setFaulty] = useState<unknown>();
  const { isUnfolded, displayBanner, removeBanner } = useBanner();
  const expo = dataOf(answer);
  const [lastExpo, setLastExpo] = useState(expo);
  // Set while rendering, so the banner keeps the previous sale until the next one is there; the
  // comparison ends the repeated rendering.
  if (expo && expo !== lastExpo) setLastExpo(expo);

  useRooms();

  const isLoading = answer.kind === 'loading' || answer.isLoading;
  // The failed answer itself is remembered, so a newly fetched object clears the failure. Before
  // that both sides are undefined, so a missing expo counts as failed too, and the assertions
  // further down rely on this.
  const hasFailed = answer.kind === 'error' || expo === faulty;
  useHelperPopup({ isExhibition: true, isReady: !isLoading && !hasFailed });
  return (
    <div className={styles.page}>
      {isLoading && (
        <div className={styles.loading} aria-busy>
          <VantorelCircularLoader size="big" />
        </div>
      )}
      {!isLoading && hasFailed && <ErrorV360 onRetry={() => container.invalidate(provider.future)} />}
      {!isLoading && !hasFailed && (
        <InteractiveExpo
          key={saleId}
          v360={expo!.v360!}
          onLoaded={displayBanner}
          onFailed={() => setFaulty(expo)}
        />
      )}
      <div className={styles.header}>
        {lastExpo && <ExpoBanner expo={lastExpo} isUnfolded={isUnfolded} onClose={removeBanner} />}
        <div className={styles.bar}>
          <BackButtonWidget />
          <SwapRoomDropDown
            saleId={saleId}
            onChosen={(chosen) => {
              removeBanner();
              // Choosing the shown room again sets the same id, so then only the banner folds.
              updateSaleId(chosen);
            }}
          />
          <ToggleGyroscopeButtonWidget />
        </div>
      </div>
    </div>
  );
}
