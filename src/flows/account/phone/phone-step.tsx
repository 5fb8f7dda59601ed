import { onDemand } from '#platform/on-demand';
import { useOnDemand } from '#state/react';
import { StepLoader } from '../../step-layout';

/** With the table of all countries' numbers, which whoever only signs in does without. */
const loadPages = onDemand(async () => {
  const [{ PhoneNumberStep }, { PhoneNumberVerification }] = await Promise.all([
    import('./phone-number-step'),
    import('./phone-number-verification'),
  ]);
  return { number: PhoneNumberStep, code: PhoneNumberVerification };
});

interface Props {
  page: 'number' | 'code';
  next: () => void;
  back: () => void;
}

/** Has the user's mobile confirmed. */
export function PhoneStep({ page, next, back }: Props) {
  const pages = useOnDemand(loadPages);
  if (!pages) return <StepLoader />;
  const Page = pages[page];
  return <Page next={next} back={back} />;
}
