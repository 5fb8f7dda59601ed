import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { classNames } from '../class-names';
import look from './text-link.module.css';

interface Props {
  label: string;
  onTap: () => void;
  /** Where it stands in its row. */
  align?: 'end' | 'center';
}

/** An action that reads as part of the page, below what it belongs to. */
export function TextLink({ label, onTap, align = 'end' }: Props) {
  return (
    <Tap className={classNames(look.link, look[align])} onTap={onTap}>
      <VantorelLabel size="link" text={label} underline textAlign={align} />
    </Tap>
  );
}
