/*
 * Shows the parts that make up a page: app bars, frame, tab bar, stepper, bottom action, and the
 * states for empty, failed and document pages. Entries that need page surroundings are wrapped in
 * the shared Page, others get a box of fixed height or stand free. Taps lead to empty handlers, so
 * the entries show appearance and layout without navigating anywhere. Text, paragraph and action
 * button are constants reused from entry to entry.
 */
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';
import { WithVantorelBottomCta } from '#theme/pages/bottom-cta';
import { EmptyState } from '#theme/pages/empty-state';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { PageFrame } from '#theme/pages/page-frame';
import { PdfPage } from '#theme/pages/pdf-page';
import { RoundedHeader } from '#theme/pages/rounded-header';
import { VantorelStepper } from '#theme/pages/stepper';
import { VantorelTabBar } from '#theme/pages/tab-bar';
import { WebPageScreen } from '#theme/pages/web-page-screen';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { Page, type Samples } from './samples';

/**
 * Stands in wherever a handler is needed for an element to appear as it would in use, but the tap
 * itself has no effect.
 */
const nothing = () => {};
const text =
  'Die Besichtigung der Lose ist während der Öffnungszeiten und nach Vereinbarung möglich; bitte bringen Sie einen Ausweis mit.';
/**
 * Twelve repetitions make the paragraph taller than the boxes it is put in, so that scrolling can
 * be tried.
 */
const paragraph = <VantorelLabel as="p" text={`${text} `.repeat(12)} size="paragraph500" />;
const action = <VantorelButton type="primary" size="expanded" label="Zur Versteigerung anmelden" rounded />;

/**
 * Gives the stepper a function to call for the step's element. The key follows the title, so going
 * from one step to the next mounts a fresh one and carries over no state or scroll position.
 */
const step = (title: string) => () => (
  <VantorelScrollableStep
    key={title}
    content={<VantorelLabel text={title} size="titleEdito" medium />}
    bottomCta={<VantorelButton type="primary" size="expanded" label="Weiter" rounded />}
  />
);

/**
 * The three app bars cover a long title next to an action, a widget in place of the title with
 * buttons on both sides, and a bar without the back button. In the page frame, overflow set to
 * hidden auto clips sideways and scrolls vertically. The tab bar's index is fixed at 0, so tapping
 * does not move the selection. The empty state's refresh returns a promise that resolves after 1.5
 * seconds, long enough to see it at work.
 */
export const samples: Samples = {
  'App bars': () => (
    <>
      <VantorelAppBar
        title="Persönliche Angaben und Benachrichtigungseinstellungen"
        action={<VantorelAppBarButton icon="share" aria-label="Teilen" onTap={nothing} />}
      />
      <VantorelAppBar
        leading={<VantorelAppBarButton icon="user" aria-label="Konto" onTap={nothing} />}
        titleWidget={<VantorelIcon icon="brisel" size={26} />}
        action={<VantorelAppBarButton icon="calendarBlank" label="Mai" showIndicator onTap={nothing} />}
      />
      <VantorelAppBar showBackButton={false} title="Ohne Zurück" />
    </>
  ),
  'Page frame': () => (
    <Page>
      <PageFrame bar={<VantorelAppBar title="Versteigerungsbedingungen" />}>
        <div style={{ overflow: 'hidden auto' }}>{paragraph}</div>
      </PageFrame>
    </Page>
  ),
  'Tab bar': () => (
    <VantorelTabBar
      selectedIndex={0}
      onTap={() => {}}
      items={[
        { label: 'Entdecken', icon: 'search', showBadge: false, requiresAuthentication: false },
        { label: 'Beobachtete Lose', icon: 'heartEmpty', showBadge: true, requiresAuthentication: true },
        { label: 'Gebote', icon: 'hammer', showBadge: false, requiresAuthentication: true },
      ]}
    />
  ),
  // Two steps are enough to show progress. Counting starts at 0, so the stepper opens on the first
  // title.
  Stepper: () => (
    <Page>
      <VantorelStepper
        steps={[step('Persönliche Angaben'), step('Anschrift')]}
        initialStep={0}
        showProgress
      />
    </Page>
  ),
  'Bottom call to action': () => (
    <div style={{ height: 300 }}>
      <WithVantorelBottomCta includeBottomViewInset cta={action}>
        <div style={{ height: '100%', overflow: 'auto' }}>{paragraph}</div>
      </WithVantorelBottomCta>
    </div>
  ),
  'Empty state': () => (
    <div style={{ height: 500 }}>
      <EmptyState
        icon="heartEmpty"
        title="Sie haben noch keine Lose gemerkt"
        description="Tippen Sie auf das Herz eines Loses, um es hier wiederzufinden."
        action={<VantorelButton type="primary" size="scaledDown" label="Lose entdecken" onTap={nothing} />}
        onRefresh={() => new Promise((resolve) => setTimeout(resolve, 1500))}
      />
    </div>
  ),
  // This key is a plain property name and leaves the global Error untouched.
  Error: () => <ErrorLayout message="Keine Verbindung zum Server." onRetry={nothing} />,
  'Info section': () => <VantorelInfoSection text={text} />,
  'Rounded header': () => (
    <RoundedHeader backgroundColor="var(--color-grey700)" insets="24px 8px">
      <VantorelLabel text={text} size="paragraph500" />
    </RoundedHeader>
  ),
  Document: () => (
    <Page>
      <PdfPage type="faq" />
    </Page>
  ),
  'Web page': () => (
    <Page>
      <WebPageScreen url="http://localhost/" title="Datenschutz" />
    </Page>
  ),
};
