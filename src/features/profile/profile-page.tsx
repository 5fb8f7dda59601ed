/*
 * Holds the frame that the profile pages share, the tiles and separators they are built from, and
 * the two pieces that deal with the user's record. The hook watches the record and asks for it
 * again on arrival; the error view asks for it again on demand. Both work on the same provider, so
 * a retry from the error view reaches each page that watches the record, and the error view needs
 * no callback from its page.
 */
import type { ReactNode } from 'react';
import { userDetailsProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { useArrival } from '#lots/lists/use-app-return';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerText } from '#theme/basics/shimmer';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { EmptyRefresh } from '#theme/pages/empty-refresh';
import { PageFrame } from '#theme/pages/page-frame';
import styles from './profile.module.css';

interface PageProps {
  title: string;
  leading?: ReactNode;
  children: ReactNode;
}

export function ProfilePage({ title, leading, children }: PageProps) {
  return (
    <PageFrame bar={<VantorelAppBar title={title} leading={leading} />}>
      <div className={styles.body}>{children}</div>
    </PageFrame>
  );
}

interface TileProps {
  title: string;
  /**
   * Left out when undefined; an empty string still gets its label, so the tile keeps its second
   * text.
   */
  value?: string;
  icon?: VantorelIconsType;
  /**
   * Paints title, value and icon alike. Without it the value alone falls back to a colour set
   * here, grey200.
   */
  color?: string;
  onTap?: () => void;
}

/** One thing about the user, or the way to where it is. */
export function ProfileTile({ title, value, icon, color, onTap }: TileProps) {
  return (
    <Tap className={styles.tile} highlightColor={colors.grey800} borderRadius="0" onTap={onTap}>
      <span className={styles.texts}>
        <VantorelLabel text={title.toUpperCase()} size="paragraph500" color={color} />
        {value !== undefined && (
          <VantorelLabel text={value} size="paragraph500" color={color ?? colors.grey200} />
        )}
      </span>
      {icon && <VantorelIcon icon={icon} color={color} />}
    </Tap>
  );
}

export const ProfileSectionHeader = ({ text }: { text: string }) => (
  <div className={styles.inset}>
    <VantorelLabel as="h2" text={text} size="paragraph500" color={colors.grey200} />
  </div>
);

export const ProfileSeparator = () => <div className={styles.separator} />;

/**
 * Widths of the placeholder lines. They serve as React keys too, so no two may be equal.
 */
const shimmers = [80, 100, 90];

/** Stands where a list of tiles will be. */
export const ProfilePageLoading = () => (
  <div aria-busy className={styles.loading}>
    {shimmers.map((width) => [
      <ShimmerText key={width} width={width} height={16} />,
      <ProfileSeparator key={`below ${width}`} />,
    ])}
  </div>
);

/** The user's record. Another device, or somebody at the house, may have changed it since it was last looked at. */
export function useUserRecord() {
  const container = useContainer();
  // A load already under way is left alone, as its answer is still to come and invalidating would
  // only start it over. In the other states, an error included, arriving asks for the record anew.
  useArrival(() => {
    if (container.read(userDetailsProvider).kind !== 'loading') container.invalidate(userDetailsProvider);
  });
  return useWatch(userDetailsProvider);
}

/** The user's record did not load; whoever shows it asks for it again. */
export function ProfilePageError({ message }: { message?: string }) {
  const s = useTexts();
  const container = useContainer();
  // The order matters: invalidating first makes the future read next belong to the new load. The
  // promise ends when that load does, so the refresh can wait for it. A failure is swallowed here
  // because the provider's own state already carries it to the page.
  const reload = async () => {
    container.invalidate(userDetailsProvider);
    await container.read(userDetailsProvider.future).catch(() => {});
  };
  return (
    <EmptyRefresh insets="0 var(--edge-horizontal)" onRefresh={reload}>
      <VantorelLabel
        text={message ?? s.errorIdentifiant}
        size="paragraph500"
        color={colors.grey200}
        textAlign="center"
      />
      <VantorelButton type="outlined" size="expanded" label={s.retry} onTap={() => void reload()} />
    </EmptyRefresh>
  );
}
