/*
 * Shows the animated elements, with something in each example that sets the motion off or lets the
 * viewer do so. Amounts advances on a timer, Switcher and Confetti answer to a button, and the
 * dropdown and the pulse are handed their content and left to themselves. Amounts and Switcher
 * keep their state inside the component, whereas the confetti controller is shared at module
 * level.
 */
import { useEffect, useState } from 'react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelAnimatedAmountLabel } from '#theme/motion/animated-amount-label';
import { VantorelAnimatedDropdown } from '#theme/motion/animated-dropdown';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { ConfettiController, VantorelConfetti } from '#theme/motion/confetti';
import { VantorelPulseAnimation } from '#theme/motion/pulse-animation';
import type { Samples } from './samples';

const text =
  'Die Besichtigung der Lose ist während der Öffnungszeiten und nach Vereinbarung möglich; bitte bringen Sie einen Ausweis mit.';
/**
 * Joins the button, which calls play, to the confetti element, which receives the same instance.
 * At module level it outlives renders, and a second confetti element given this controller would
 * be tied to the same button.
 */
const confetti = new ConfettiController();
const amounts = [12_500, 13_000, 999, 1_234_567, -250, 0];

function Amounts() {
  const [index, setIndex] = useState(0);
  useEffect(() => {
    // Steps to the next amount every 1.5 seconds and returns to the first after the sixth. The
    // updater form spares the effect a dependency on index, which would restart the timer at each
    // step.
    const timer = setInterval(() => setIndex((before) => (before + 1) % amounts.length), 1500);
    return () => clearInterval(timer);
  }, []);
  return (['left', 'center', 'right'] as const).map((textAlign) => (
    <VantorelAnimatedAmountLabel
      key={textAlign}
      amount={amounts[index]!}
      currencySymbol="€"
      size="title50"
      fontWeight={500}
      textAlign={textAlign}
    />
  ));
}

/**
 * The text is shown once, twice, then three times, and starts over: (1 % 3) + 1 = 2, (2 % 3) + 1 =
 * 3, (3 % 3) + 1 = 1. Since count is also the label's key, a tap gives the switcher a new child
 * rather than the old one with longer text.
 */
function Switcher() {
  const [count, setCount] = useState(1);
  return (
    <>
      <AnimatedSizeSwitcher>
        <VantorelLabel key={count} text={`${text} `.repeat(count)} size="paragraph500" />
      </AnimatedSizeSwitcher>
      <VantorelButton
        type="outlined"
        size="scaledDown"
        label="Wechseln"
        onTap={() => setCount((count % 3) + 1)}
      />
    </>
  );
}

export const samples: Samples = {
  Amounts,
  Switcher,
  Dropdown: () => (
    <VantorelAnimatedDropdown
      icon="truck"
      title="Abholung und Versand der ersteigerten Gegenstände"
      content={<VantorelLabel size="paragraph500" text={text} />}
    />
  ),
  Pulse: () => (
    <VantorelPulseAnimation
      button={<VantorelButton type="primary" size="expanded" label="Jetzt mitbieten" rounded />}
    />
  ),
  Confetti: () => (
    <div style={{ position: 'relative', height: 600 }}>
      <VantorelButton type="primary" size="expanded" label="Zuschlag!" onTap={() => confetti.play()} />
      <VantorelConfetti controller={confetti} />
    </div>
  ),
};
