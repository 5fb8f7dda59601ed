import { useState } from 'react';
import { useTexts } from '#l10n/s';
import { type CodeNotLoaded, fetchAgain } from '#platform/on-demand';
import { VantorelLabel } from './label';
import { Tap } from './tap';

interface Props {
  code: CodeNotLoaded;
  onFetched: () => void;
}

/** Stands where a part of a page did not arrive: nobody may take it for one that isn't there. */
export function MissingCode({ code, onFetched }: Props) {
  const s = useTexts();
  const [isOffline, setOffline] = useState(false);
  const retry = async () => {
    if (await fetchAgain(code)) onFetched();
    else setOffline(true);
  };
  return (
    <div role="alert">
      <VantorelLabel text={isOffline ? s.queryErrorNetwork : s.genericError} size="paragraph500" as="p" />
      <Tap onTap={() => void retry()}>
        <VantorelLabel text={s.retry} size="paragraph500" underline />
      </Tap>
    </div>
  );
}
