/*
 * Shows a header that opens and closes a body, which is in the DOM only while it is open or still
 * closing. A tap flips `expanded` and sets `drawn`; the end of the body's transition then sets
 * `drawn` to whatever `expanded` is by that time.
 */
import { type ReactNode, useId, useState } from 'react';
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { classNames } from '../class-names';
import look from './animated-dropdown.module.css';

export interface VantorelAnimatedDropdownProps {
  icon: VantorelIconsType;
  title: string;
  content: ReactNode;
}

export function VantorelAnimatedDropdown({ icon, title, content }: VantorelAnimatedDropdownProps) {
  const id = useId();
  const [expanded, setExpanded] = useState(false);
  // Stays true after `expanded` turns false, or the content would vanish before the closing
  // transition could run.
  const [drawn, setDrawn] = useState(false);
  const toggle = () => {
    setExpanded(!expanded);
    setDrawn(true);
  };
  return (
    <div className={look.dropdown}>
      <Tap className={look.header} aria-expanded={expanded} aria-controls={id} onTap={toggle}>
        <span className={look.title}>
          <VantorelIcon icon={icon} />
          <VantorelLabel size="paragraph600" medium text={title} />
        </span>
        <VantorelIcon icon="arrowDown" size={20} className={look.arrow} />
      </Tap>
      {drawn && (
        <div
          id={id}
          className={classNames(look.body, expanded && look.open)}
          inert={!expanded}
          onTransitionEnd={(event) => {
            // Transitions inside the content bubble up to here too and must not remove the body.
            if (event.target === event.currentTarget) setDrawn(expanded);
          }}
        >
          <div className={look.content}>
            <div>{content}</div>
          </div>
        </div>
      )}
    </div>
  );
}
