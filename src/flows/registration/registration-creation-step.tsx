/*
 * Presents the terms of a sale and registers the user once the box is ticked. The step holds two
 * flags, one for the acceptance that enables the button and one for a request on its way. The
 * created registration goes to the caller through onCreated, whatever its status, and the caller
 * decides where to go from there. The terms themselves are put together from the sale, the kind of
 * auctioneer and the flavor of the app.
 */
import { type ReactNode, useState } from 'react';
import type { RegistrationInfo } from '#backend/api/registration';
import { Flavor, flavorProvider } from '#configuration/configuration';
import { useDoor } from '#domain/doors';
import type { SaleContext } from '#domain/sale-context';
import { useTexts } from '#l10n/s';
import { useContainer, useWatch } from '#state/react';
import { BulletPointList } from '#theme/basics/bullet-point-list';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { VantorelCheckboxTile } from '#theme/controls/checkbox';
import { showSnackBarOnErrorCallback } from '#theme/layers/snack-bar';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout } from '../step-layout';
import { createRegistration } from './create-registration';
import styles from './registration.module.css';

interface Props {
  sale: SaleContext;
  onCreated: (registration: RegistrationInfo) => void;
}

/** The terms of a sale, and with their acceptance the registration. */
export function RegistrationCreationStep({ sale, onCreated }: Props) {
  const s = useTexts();
  const container = useContainer();
  const [isAccepted, setAccepted] = useState(false);
  const [isSending, setSending] = useState(false);
  // The wrapper turns a failure into a snack bar, so an error of createRegistration leaves the
  // user on this step with the box still ticked.
  const send = showSnackBarOnErrorCallback(async () => {
    setSending(true);
    try {
      onCreated(await createRegistration(container, sale));
    } finally {
      // Runs after a failure too; otherwise the button would go on loading and the user could not
      // try again.
      setSending(false);
    }
  });
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <Terms sale={sale} />
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout>
          <VantorelCheckboxTile
            value={isAccepted}
            label={<VantorelLabel text={s.saleRegistrationCgvAccept} size="paragraph500" />}
            onChanged={setAccepted}
          />
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={s.registerSaleValidate}
            enabled={isAccepted}
            loading={isSending}
            onTap={() => void send()}
          />
        </AuthStepCtaLayout>
      }
    />
  );
}

function Terms({ sale }: { sale: SaleContext }) {
  const s = useTexts();
  const openTerms = useDoor('saleTerms');
  const openPolicy = useDoor('policy');
  const isSecondBrand = useWatch(flavorProvider) === Flavor.corvaletLive;
  const { auctioneerCard, fees, type } = sale;
  // The name may carry HTML tags, which would show up as plain text in the label; without an
  // auctioneer card it becomes an empty text.
  const auctioneer = cleanHtmlTags(auctioneerCard?.link.auctioneerName ?? '');
  // Picks the sentence by the kind of auctioneer. The cast lets a missing name through as a key:
  // the lookup then gives undefined, as it does for a kind not listed, and the list below falls
  // back to registerSaleAcceptBrisel.
  const acceptance = {
    COLLECTIVITY: s.registerSaleAcceptCollectivity,
    STOCKER: s.registerSaleAcceptStocker,
  }[auctioneerCard?.cpType?.name as string];
  return (
    <div className={styles.body}>
      {(type === 'live' || type === 'online') && (
        <VantorelLabel
          as="h2"
          text={s.registrationBigCtaRegister}
          size="titleEdito"
          medium
          textAlign="center"
        />
      )}
      <VantorelLabel as="p" text={auctioneer} size="paragraph400" textAlign="center" />
      <VantorelInfoSection text={s.engagingBid} />
      <VantorelLabel as="h3" text={s.saleTerms} size="paragraph400" medium />
      <VantorelLabel as="p" text={s.saleRegistrationAcceptRequirementsHint} size="paragraph500" />
      <BulletPointList
        items={[
          <Condition key="fees" onTap={() => void openTerms(sale)}>
            {s.registerHouseTermsPart1} <Linked>{auctioneer}</Linked> {s.registerHouseTermsPart2(fees)}
          </Condition>,
          <Condition key="house" onTap={() => void openPolicy('terms')}>
            {(acceptance ?? s.registerSaleAcceptBrisel).trimEnd()}{' '}
            <Linked>
              {isSecondBrand ? s.registerSaleAcceptCorvaletTerms : s.registerSaleAcceptBriselTerms}
            </Linked>
          </Condition>,
          <Condition key="data">{s.registerSaleAcceptTransferNew}</Condition>,
        ]}
      />
    </div>
  );
}

/**
 * The tap covers the whole line and not just the linked words. Without onTap, as for the transfer
 * of data, the line is mere text.
 */
function Condition({ onTap, children }: { onTap?: () => void; children: ReactNode }) {
  return (
    <Tap className={styles.condition} onTap={onTap}>
      <span>{children}</span>
    </Tap>
  );
}

/**
 * Only the look of a link; the Condition around it handles the tap.
 */
const Linked = ({ children }: { children: string }) => <span className={styles.linked}>{children}</span>;
