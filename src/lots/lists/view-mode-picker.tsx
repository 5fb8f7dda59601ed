/*
 * Two buttons switch one list between tiles and lines. The mode is not kept here: it is watched
 * from the provider for the given origin, and a tap writes to that provider's notifier, so the
 * pressed button changes once the watched value does.
 */
import { useTexts } from '#l10n/s';
import { type ViewMode, type ViewModeOrigin, viewModeNotifierProvider } from '#services/view-mode';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import styles from './view-mode-picker.module.css';

interface Props {
  origin: ViewModeOrigin;
  onChanged?: (mode: ViewMode) => void;
}

/**
 * The mode doubles as the key of its label in the texts, so a further mode needs a text of that
 * name.
 */
const modes = [
  ['grid', 'squares'],
  ['list', 'list'],
] as const;

/** Shows a list as tiles or as lines; the choice is remembered. */
export function ViewModePicker({ origin, onChanged }: Props) {
  const s = useTexts();
  const container = useContainer();
  const current = useWatch(viewModeNotifierProvider(origin));
  const choose = async (mode: ViewMode) => {
    // onChanged waits for the write to settle; if setViewMode rejects, it is not called.
    await container.read(viewModeNotifierProvider(origin).notifier).setViewMode(mode);
    onChanged?.(mode);
  };
  return (
    <div className={styles.row}>
      {modes.map(([mode, icon]) => (
        <Tap
          key={mode}
          padding="8px"
          onTap={() => void choose(mode)}
          aria-label={s[mode]}
          aria-pressed={mode === current}
        >
          <VantorelIcon icon={icon} color={mode === current ? colors.textPrimary : colors.grey200} />
        </Tap>
      ))}
    </div>
  );
}
