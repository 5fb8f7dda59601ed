/*
 * Gathers shortcuts for trying out parts of the app by hand. Most are buttons that navigate or
 * call a service directly; the installation id, the stream token and the sale opener are small
 * components with state of their own. The functions at the end prepare stored dates or raise
 * errors on purpose. Title and children let another page reuse the layout and add its own
 * shortcuts below.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { authProvider, isAuthenticatedProvider } from '#backend/session';
import { useNavigator } from '#navigation/react';
import { pathOf } from '#navigation/routes';
import { encode } from '#platform/address';
import { firstOpenAppDateProvider, lastInAppReviewRequestProvider } from '#services/in-app-review';
import { installationId } from '#services/installation';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import type { Container } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { VantorelShortDivider } from '#theme/basics/divider';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton, type VantorelButtonProps } from '#theme/controls/button';
import { FormTextField } from '#theme/controls/form-text-field';
import { VantorelPopup } from '#theme/layers/popup';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';
import { PageFrame } from '#theme/pages/page-frame';
import { CheatCodeDialog } from './cheat-code-dialog';
import styles from './developer-page.module.css';

/**
 * In milliseconds, the unit of Date.now(): 24 * 3600 * 1000 = 86,400,000.
 */
const day = 24 * 3600 * 1000;

/** Shortcuts for whoever works on the app. */
export function CheatCodeLayout({
  title = 'Cheat Code',
  children,
}: {
  title?: string;
  children?: ReactNode;
}) {
  const navigator = useNavigator();
  return (
    <PageFrame
      bar={
        <VantorelAppBar
          title={title}
          leading={
            <VantorelAppBarButton
              icon="cross"
              aria-label="Close"
              onTap={() => void navigator.goTo('SalesLayout')}
            />
          }
        />
      }
    >
      <div className={styles.body}>
        <CheatCode />
        {children}
      </div>
    </PageFrame>
  );
}

/**
 * The caller's props are spread last, so a type or size given there wins over these defaults.
 */
const Button = (props: Partial<VantorelButtonProps> & { label: string; onTap: () => void }) => (
  <VantorelButton type="primary" size="expanded" {...props} />
);

function CheatCode() {
  const container = useContainer();
  const navigator = useNavigator();
  // Returns a handler instead of navigating: it is called while rendering, and the navigation must
  // wait for the tap.
  const go = (path: string) => () => void navigator.open(path);
  // Puts the path under this page's own, so 'this/is/not/a/route' is looked up as a child of the
  // page.
  const below = (path: string) => go(`${pathOf('CheatCodeLayout')}/${path}`);
  const showFlags = () =>
    VantorelPopup.show(navigator, { title: 'Feature flags', child: <VantorelGap spacing={3} /> });
  return (
    <>
      <Button
        type="outlined"
        label="SignOut"
        onTap={() => void container.read(authProvider.notifier).signOut()}
      />
      <VantorelGap spacing={3} />
      <VantorelLabel text="Firebase ID" size="paragraph400" medium />
      <VantorelGap spacing={2} />
      <InstallationId />
      <VantorelShortDivider />
      <VantorelGap spacing={3} />
      <Button type="outlined" label="Feature flags" onTap={() => void showFlags()} />
      <VantorelGap spacing={3} />
      <VantorelShortDivider />
      <DebugToken />
      <VantorelShortDivider />
      <SaleById />
      <VantorelShortDivider />
      <VantorelGap spacing={3} />
      <Button label="Review" onTap={() => makeReviewDue(container)} />
      <VantorelGap spacing={3} />
      <Button label="Go to 404 page" onTap={below('this/is/not/a/route')} />
      <VantorelGap spacing={3} />
      <Button type="outlined" label="Show dialog" onTap={() => void CheatCodeDialog.show(navigator)} />
      <VantorelGap spacing={3} />
      <Button label="Trigger App crash" onTap={crash} />
      <VantorelGap spacing={3} />
      <Button label="Trigger Sentry Error" onTap={() => reportCrash(container)} />
      <VantorelGap spacing={3} />
      <Button label="theme test page" onTap={() => void navigator.goTo('ThemeTestLayout')} />
      <VantorelGap spacing={3} />
      <Button label="Redirected to success card page" onTap={go('/auth/create-account/success-card')} />
      <VantorelGap spacing={3} />
      <Button label="Redirected to add postal adress" onTap={go('/auth/create-account/postal-adress')} />
      <VantorelGap spacing={3} />
      <Button
        label="Redirected to notification Manager"
        onTap={() => void navigator.goTo('NotificationManager')}
      />
    </>
  );
}

function InstallationId() {
  const [id, setId] = useState<string>();
  // Asked for once, after mounting. Until the answer comes the label says 'Loading...', and a tap
  // copies an empty text.
  useEffect(() => {
    void installationId().then(setId);
  }, []);
  return (
    <Tap onTap={() => void window.navigator.clipboard.writeText(id ?? '')}>
      <VantorelLabel text={id ?? 'Loading...'} size="paragraph500" />
    </Tap>
  );
}

/** Lets developers watch another stream than the room's own. */
function DebugToken() {
  const preferences = useContainer().read(sharedPreferencesProvider);
  const key = VantorelPreferenceKey.debugVideoPhenixToken;
  // Nothing until somebody types: what is stored is shown as soon as it has been read.
  const [typed, setTyped] = useState<string>();
  const [stored, setStored] = useState('');
  useEffect(() => {
    void preferences.getString(key, '').then(setStored);
  }, [preferences]);
  // An emptied field counts as typed, which is why this is ?? and not ||. With 'abc' stored and
  // nothing typed the field shows 'abc'; after clearing, typed is '' and the field stays empty,
  // although the state still holds 'abc'.
  const token = typed ?? stored;
  const clear = () => {
    setTyped('');
    void preferences.setString(key, '');
  };
  // Typing changes only the field. The check mark writes the token to the preferences without
  // surrounding spaces, and the cross empties both the field and the preference.
  return (
    <div className={styles.row}>
      <FormTextField hint="PhenixRTS Debug Token" value={token} onChanged={setTyped} />
      <IconButton icon="check" name="Store" onTap={() => void preferences.setString(key, token.trim())} />
      <IconButton icon="cross" name="Clear" onTap={clear} />
    </div>
  );
}

/**
 * The visible label is empty, so the aria-label is what gives the button a name for screen
 * readers.
 */
const IconButton = ({ icon, name, onTap }: { icon: 'check' | 'cross'; name: string; onTap: () => void }) => (
  <div className={styles.icon}>
    <Button type="outlined" label="" leadingIcon={icon} aria-label={name} onTap={onTap} />
  </div>
);

function SaleById() {
  const navigator = useNavigator();
  const isSignedIn = useWatch(isAuthenticatedProvider);
  const [saleId, setSaleId] = useState('');
  // Must stay below the hooks: React needs them in the same order on each render, and the user can
  // sign in or out while this is shown.
  if (!isSignedIn) {
    return <VantorelLabel text="Authenticate user to test live sales" size="paragraph500" medium />;
  }
  // Surrounding spaces are dropped, so ' 42 ' opens sale 42 with forceLive=false. A blank entry
  // does nothing.
  const open = () => {
    const id = saleId.trim();
    if (id) void navigator.open(`${pathOf('SalesPlanningLayout')}/sales/${encode(id)}?forceLive=false`);
  };
  return (
    <div className={styles.row}>
      <FormTextField hint="Enter sale ID" value={saleId} onChanged={setSaleId} />
      <div className={styles.detail}>
        <Button type="outlined" label="Detail" onTap={open} />
      </div>
    </div>
  );
}

/** Goes back to just before both of the times that the question for a review waits for. */
function makeReviewDue(container: Container) {
  const preferences = container.read(sharedPreferencesProvider);
  const now = Date.now();
  void preferences.setInt(VantorelPreferenceKey.firstOpenAppDate, now - 8 * day);
  void preferences.setInt(VantorelPreferenceKey.lastReviewRequestDate, now - 91 * day);
  // Both providers may hold dates from before; invalidating them makes the next read work the
  // values out again.
  container.invalidate(firstOpenAppDateProvider);
  container.invalidate(lastInAppReviewRequestProvider);
}

function crash() {
  // The cast hides from the type checker that nothing is there. Reading the property then throws a
  // TypeError at run time, which crash leaves uncaught and reportCrash catches.
  const absent = undefined as unknown as { value: unknown };
  return absent.value;
}

function reportCrash(container: Container) {
  try {
    // A really thrown error brings a stack trace along. Catching it here tests the monitoring
    // service by a direct call, without relying on a handler for uncaught errors.
    crash();
  } catch (error) {
    void container.read(errorMonitoringServiceProvider).captureException(error);
  }
}
