import { Children, type ReactNode, type SyntheticEvent, useEffect, useState } from 'react';
import { useTexts } from '#l10n/s';
import { VantorelGap } from '../basics/gap';
import { VantorelIcon } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { colors } from '../colors';
import { AnimatedSizeSwitcher } from '../motion/animated-size';
import styles from './tooltip.module.css';

export type VantorelTooltipMode = 'info' | 'error' | 'success' | 'warning';

const icons = { info: 'checkCircle', error: 'cross', success: 'checkCircle', warning: 'warning' } as const;

export function VantorelToolipIcon({ mode }: { mode: VantorelTooltipMode }) {
  return <VantorelIcon icon={icons[mode]} />;
}

interface Props {
  mode: VantorelTooltipMode;
  text: string;
  closable: boolean;
  /** Below the text, for example a button that tries again. */
  children?: ReactNode;
  onClose?: () => void;
}

/** A message in the flow of the page; it grows in, and shrinks away when it is closed. */
export function VantorelTooltip({ mode, text, closable, children, onClose }: Props) {
  const s = useTexts();
  const [hidden, setHidden] = useState(true);
  useEffect(() => setHidden(false), []);
  const close = () => {
    setHidden(true);
    onClose?.();
  };
  return (
    <AnimatedSizeSwitcher>
      {!hidden && (
        <div className={styles.card} data-mode={mode} role={mode === 'error' ? 'alert' : 'status'}>
          {mode !== 'info' && <VantorelToolipIcon mode={mode} />}
          <div className={styles.text}>
            <VantorelLabel text={text} size="paragraph400" medium as="p" />
            {Children.map(children, (child) => child && [<VantorelGap key="gap" spacing={2} />, child])}
          </div>
          {closable && (
            <Tap onTap={close} splashColor={colors.grey500} aria-label={s.close} className={styles.close}>
              <VantorelIcon icon="cross" />
            </Tap>
          )}
        </div>
      )}
    </AnimatedSizeSwitcher>
  );
}

/** A message can be closed while somebody types: the field keeps the focus, and its keyboard stays open. */
const keepFocus = {
  onMouseDown: (event: SyntheticEvent) => event.preventDefault(),
  onPointerUp: (event: SyntheticEvent) => event.stopPropagation(),
};

/** Stacks messages over the top of a page. */
export function VantorelTooltipsContainer({
  tooltips,
  body,
}: {
  tooltips: readonly ReactNode[];
  body: ReactNode;
}) {
  return (
    <div className={styles.container}>
      {body}
      {tooltips.length > 0 && (
        <div {...keepFocus} className={styles.tooltips}>
          {tooltips}
        </div>
      )}
    </div>
  );
}
