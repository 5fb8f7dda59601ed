import { type ReactElement, type ReactNode, useState } from 'react';
import { VantorelProgressBar } from '../basics/progress-bar';
import { AnimatedFlyIn } from '../motion/animated-fly-in';
import { type Spacing, spacingCss } from '../spacing';
import styles from './stepper.module.css';

/** A page moves the flow once, however often it asks. */
export interface StepActions {
  next: () => void;
  back: () => void;
  setStepValue: (index: number) => void;
}

interface Props {
  /** Give each page a key of its own: a page flies in when the key changes. */
  steps: readonly ((actions: StepActions) => ReactElement)[];
  initialStep: number;
  showProgress: boolean;
  header?: ReactNode;
  /** Between progress bar, header and page; level 3 unless given. */
  spacing?: Spacing;
}

/** Shows one page of a flow at a time and lets it move the flow. */
export function VantorelStepper({ steps, initialStep, showProgress, header, spacing = 3 }: Props) {
  const [initial, setInitial] = useState(initialStep);
  const [place, setPlace] = useState({ index: initialStep });
  if (initial !== initialStep) {
    setInitial(initialStep);
    setPlace({ index: initialStep });
  }
  const limit = (index: number) => Math.min(Math.max(index, 0), steps.length - 1);
  const step = limit(place.index);
  const setStepValue = (index: number) =>
    setPlace((current) => (current === place && limit(index) !== step ? { index: limit(index) } : current));
  const actions: StepActions = {
    next: () => setStepValue(step + 1),
    back: () => setStepValue(step - 1),
    setStepValue,
  };
  const percent = Math.round(((step + 1) / (steps.length + 1)) * 100);
  return (
    <div className={styles.stepper} style={{ gap: spacingCss(spacing) }}>
      {showProgress && <VantorelProgressBar percent={percent} />}
      {header}
      <AnimatedFlyIn>{steps[step]!(actions)}</AnimatedFlyIn>
    </div>
  );
}
