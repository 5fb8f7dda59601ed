/*
 * Keeps the state of a banner that unfolds on request and folds after five seconds, and draws that
 * banner. The hook owns the flag and the single timer behind it. The component gets only the flag
 * and a callback, which it calls once a pointer has been dragged far enough up or down.
 */
import { useEffect, useRef, useState } from 'react';
import type { MobileHotelExpo } from '#backend/api/exhibition';
import { exhibitionLabel } from '#domain/exhibition';
import { fromUtcTimestamp, toLabel } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { VantorelLabel } from '#theme/basics/label';
import styles from './expo-banner.module.css';

const unfoldedTime = 5000;
/**
 * A title of 46 characters is cut to 45 and three dots, one of 45 stays whole. The label can still
 * shorten it further where the line is too narrow.
 */
const longestTitle = 45;

/** Unfolds when a picture is there, and folds by itself. */
export function useBanner() {
  const [isUnfolded, setUnfolded] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const removeBanner = () => {
    clearTimeout(timer.current);
    setUnfolded(false);
  };
  const displayBanner = () => {
    // Without this an earlier timer would fold the banner too soon: unfolded at 0 s and again at 3
    // s, it would go at 5 s instead of 8 s.
    clearTimeout(timer.current);
    setUnfolded(true);
    timer.current = setTimeout(removeBanner, unfoldedTime);
  };
  useEffect(() => () => clearTimeout(timer.current), []);
  return { isUnfolded, displayBanner, removeBanner };
}

interface Props {
  expo: MobileHotelExpo;
  isUnfolded: boolean;
  onClose: () => void;
}

/** Which sale is on display here, and when. A finger pushes it away. */
export function ExpoBanner({ expo, isUnfolded, onClose }: Props) {
  const s = useTexts();
  const start = useRef<number>(undefined);
  const { title: coded = '', cpName = '', date } = expo.sale ?? {};
  // Cleaned before its length is taken, as cutting first could split a tag.
  const title = cleanHtmlTags(coded);
  const day = fromUtcTimestamp(date);
  return (
    <section
      className={styles.banner}
      data-unfolded={isUnfolded || undefined}
      inert={!isUnfolded}
      onPointerDown={(event) => {
        start.current = event.clientY;
      }}
      onPointerMove={(event) => {
        // Either direction counts from 10 pixels on. Clearing the start lets one drag close the
        // banner only once, and a mouse that merely hovers has no start.
        if (start.current === undefined || Math.abs(event.clientY - start.current) < 10) return;
        start.current = undefined;
        onClose();
      }}
      onPointerUp={() => {
        start.current = undefined;
      }}
    >
      <div className={styles.content}>
        <VantorelLabel
          text={exhibitionLabel(expo, s) ?? ''}
          size="paragraph500"
          maxLines={2}
          textAlign="center"
        />
        <VantorelLabel
          text={title.length > longestTitle ? `${title.slice(0, longestTitle)}...` : title}
          size="paragraph500"
          maxLines={1}
          overflow="ellipsis"
          className={styles.title}
        />
        <div className={styles.row}>
          <VantorelLabel text={cpName} size="paragraph500" maxLines={1} overflow="ellipsis" />
          {day && (
            <VantorelLabel
              text={s.saleOn(toLabel(day, s, { concise: true, withHour: true }))}
              size="paragraph500"
              maxLines={1}
              className={styles.day}
            />
          )}
        </div>
      </div>
    </section>
  );
}
