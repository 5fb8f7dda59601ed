/*
 * Opens the bottom sheets in which a user places, changes or deletes an autobid on a lot. The
 * exported doors go through show(), which refreshes the user's bids, waits until the sheet has
 * closed, resets the lot's autobid state and tells whether the result was 'goOn'. That result
 * links two sheets: the warning leads to the first order, and the held order leads to its
 * deletion. The autobid state is kept per lot outside the sheets, so it would otherwise carry over
 * from one to the next.
 */
import { type ReactElement, useEffect, useEffectEvent, useState } from 'react';
import type { Behind } from '#domain/doors';
import { LotContext } from '#domain/lot-context';
import { type S, useTexts } from '#l10n/s';
import { LotInfoInDialog } from '#lots/lot-info-in-dialog';
import { onlineLotKey } from '#lots/tiles/online-lot-key';
import { navigatorProvider, useIsTop, useLayer, useNavigator } from '#navigation/react';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import type { Provider } from '#state/provider';
import { useContainer, useListen, useWatch } from '#state/react';
import { isOnlineLotClosedFromSocketProvider } from '#stores/bidding/online-lot';
import {
  areUserBidsKnownProvider,
  userBidsNotifierProvider,
  userOrderForLot,
} from '#stores/bidding/user-bids';
import { VantorelLabel } from '#theme/basics/label';
import { classNames } from '#theme/class-names';
import { VantorelButton } from '#theme/controls/button';
import { VantorelCheckboxTile } from '#theme/controls/checkbox';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { type StepActions, VantorelStepper } from '#theme/pages/stepper';
import { autobidOf, useAutobid, useHeldAmount } from './autobid';
import { tellBidError } from './bid-error';
import { useCloseWithUser } from './close-with-user';
import { OrderAmountDialog, OrderDialogAmountConfirmation } from './live-autobid';
import { AddOnlineAutobidContent, ConfirmAddOnlineAutobidContent } from './online-autobid';
import styles from './order.module.css';

interface Props {
  lot: LotContext;
}

/** Closes the sheet around the element, and never what lies under it. */
function useClose(): (result?: 'goOn') => void {
  const navigator = useNavigator();
  const { id } = useLayer();
  // A result of 'goOn' makes show() return true and so opens the next sheet, where there is one.
  // Without a result the flow ends here.
  return (result) => navigator.close(id, result);
}

interface StepperProps extends Props {
  /**
   * Steps are functions, so the stepper can hand each one the actions to move on or back.
   */
  steps: readonly ((actions: StepActions) => ReactElement)[];
  showProgress?: boolean;
  spacing?: number;
}

function AutobidStepper({ lot, showProgress = true, ...rest }: StepperProps) {
  const header = <LotInfoInDialog lot={lot} withFavorite />;
  return <VantorelStepper {...rest} initialStep={0} showProgress={showProgress} header={header} />;
}

function AddLiveAutobidModal({ lot }: Props) {
  const close = useClose();
  // Both steps get the same lot and flag, so they can't disagree on whether this is a first order.
  const given = { lot, isModification: false };
  return (
    <AutobidStepper
      lot={lot}
      spacing={6}
      steps={[
        ({ next }) => <OrderAmountDialog key={0} {...given} next={next} />,
        ({ back }) => <OrderDialogAmountConfirmation key={1} {...given} back={back} close={close} />,
      ]}
    />
  );
}

/**
 * Begins with the order already held; the amount and its confirmation follow if the user chooses
 * to modify. Deleting leaves the stepper altogether, for a sheet of its own.
 */
function ModifyLiveAutobidModal({ lot }: Props) {
  const close = useClose();
  const given = { lot, isModification: true };
  return (
    <AutobidStepper
      lot={lot}
      showProgress={false}
      spacing={6}
      steps={[
        ({ next }) => <ModifyAutobidDialogContent key={0} lot={lot} next={next} />,
        ({ next, back }) => <OrderAmountDialog key={1} {...given} next={next} back={back} />,
        ({ back }) => <OrderDialogAmountConfirmation key={2} {...given} back={back} close={close} />,
      ]}
    />
  );
}

function AddOnlineAutobidModal({ lot }: Props) {
  const close = useClose();
  return (
    <AutobidStepper
      lot={lot}
      steps={[
        ({ next }) => <AddOnlineAutobidContent key={0} lot={lot} next={next} />,
        ({ back }) => (
          <ConfirmAddOnlineAutobidContent
            key={1}
            lot={lot}
            isModification={false}
            back={back}
            close={close}
          />
        ),
      ]}
    />
  );
}

/**
 * Has the two steps of a new online order behind one that shows the held amount. The confirmation
 * is told that it is a modification.
 */
function ModifyOnlineAutobidModal({ lot }: Props) {
  const close = useClose();
  return (
    <AutobidStepper
      lot={lot}
      steps={[
        ({ next }) => <ModifyAutobidDialogContent key={0} lot={lot} next={next} />,
        ({ next }) => <AddOnlineAutobidContent key={1} lot={lot} next={next} />,
        ({ back }) => (
          <ConfirmAddOnlineAutobidContent key={2} lot={lot} isModification back={back} close={close} />
        ),
      ]}
    />
  );
}

/**
 * Neither button changes the order. Modify moves the stepper on, while Delete closes this sheet
 * with 'goOn', upon which modify() opens the sheet that asks for confirmation.
 */
function ModifyAutobidDialogContent({ lot, next }: Props & { next: () => void }) {
  const s = useTexts();
  const close = useClose();
  const held = useHeldAmount(lot);
  return (
    <div className={classNames(styles.step, styles.held)}>
      <VantorelLabel as="p" text={s.userAutoBidDescription(held)} size="paragraph500" />
      <div className={styles.buttons}>
        <VantorelButton
          type="outlined"
          size="expanded"
          label={s.delete}
          leadingIcon="trash"
          onTap={() => close('goOn')}
        />
        <VantorelButton type="primary" size="expanded" label={s.modify} onTap={next} />
      </div>
    </div>
  );
}

function DeleteAutobidModal({ lot }: Props) {
  const s = useTexts();
  const container = useContainer();
  const close = useClose();
  const { state, notifier } = useAutobid(lot);
  const held = useHeldAmount(lot);
  // The sheet closes after a failure too, once the error has been told; another try starts from
  // the lot again.
  const cancel = async () => {
    if (await notifier.deleteAutoBid()) {
      NotificationSnackBar.showAsToast((s) => s.autobidDeletedSuccess, 'success');
    } else tellBidError(container);
    // HeldOrder may have closed this sheet already, because the order is gone by then. Closing by
    // id keeps this second call from hitting another layer. No result is passed, as nothing
    // follows a deletion.
    close();
  };
  return (
    <div className={styles.step}>
      <LotInfoInDialog lot={lot} withFavorite />
      <div className={styles.group}>
        <VantorelLabel as="p" text={s.deleteAutoBid(held)} size="paragraph500" />
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.deleteOrderTranslations}
          loading={state.kind === 'loading'}
          onTap={() => void cancel()}
        />
      </div>
    </div>
  );
}

/** Explains what an order does before the first one is placed. */
function OrderWarningDialog({ lot }: Props) {
  const s = useTexts();
  const container = useContainer();
  const close = useClose();
  const [isLast, setIsLast] = useState(false);
  // Stored at each tick and not with the button, so the choice holds even if the sheet is
  // dismissed. Taking the tick away stores false again. The write isn't awaited, and the box
  // follows local state meanwhile.
  const choose = (value: boolean) => {
    setIsLast(value);
    void container.read(sharedPreferencesProvider).setBool(VantorelPreferenceKey.depositDontShowAgain, value);
  };
  return (
    <div className={styles.notice}>
      <LotInfoInDialog lot={lot} withFavorite />
      <div>
        <VantorelLabel as="p" text={s.depositOrderExplanation} size="paragraph500" />
        <VantorelCheckboxTile value={isLast} label={s.depositOrderNotShowAgain} onChanged={choose} />
        <VantorelButton type="primary" size="expanded" label={s.depositAutoBid} onTap={() => close('goOn')} />
      </div>
    </div>
  );
}

/** Closes its sheet once the order has won or another device has cancelled it: there is nothing left to change. */
function HeldOrder({ lot, children }: Props & { children: ReactElement }) {
  const container = useContainer();
  const close = useClose();
  // Undefined may also mean that the bids haven't loaded yet, so this alone must not close the
  // sheet; isKnown tells the two apart.
  const isGone = useWatch(userOrderForLot(lot.id)) === undefined;
  const isKnown = useWatch(areUserBidsKnownProvider);
  // While a request for this lot is under way the order may vanish through the user's own
  // deletion. The sheet waits, so that the outcome can be told before it goes.
  const isSending = useAutobid(lot).state.kind === 'loading';
  // What lies over the sheet would close with it, and may be a payment.
  const isTop = useIsTop();
  // Suppose another device cancels the order while a layer lies on top: isGone turns true, but
  // isTop is false and the sheet stays. Once that layer has closed, isTop turns true and the sheet
  // closes then.
  const isOver = isGone && isKnown && !isSending && isTop;
  // useClose returns a new function at each render. As an effect event it can be called in its
  // latest form without being a dependency, which would run the effect after each render.
  const leave = useEffectEvent(close);
  useEffect(() => {
    if (isOver) leave();
  }, [isOver]);
  // An order that wins at its very amount moves no limit, and nothing else tells of it.
  useListen(isOnlineLotClosedFromSocketProvider(onlineLotKey.fromContext(lot)), () => {
    // The reload brings the bids up to date; if the order is no longer among them, isGone changes
    // and the effect above closes the sheet.
    void container.read(userBidsNotifierProvider.notifier).reload();
  });
  return children;
}

/**
 * A hook needs a component inside the sheet to run in, which show() is not.
 */
function OrderSheet({ children }: { children: ReactElement }) {
  useCloseWithUser();
  return children;
}

/**
 * The one ability show() and modify() need, so they don't depend on the full type of what a door
 * is given.
 */
type Reader = { read<T>(provider: Provider<T>): T };

/** Tells whether the user wants to go on to what the sheet leads to. */
async function show(ref: Reader, lot: LotContext, title: (s: S) => string, content: ReactElement) {
  // Nothing tells of an order from another device that moves neither the price nor the limit.
  void ref.read(userBidsNotifierProvider.notifier).refresh();
  // The refresh above isn't awaited, so the sheet opens at once with the bids known so far. This
  // line then waits until the sheet has closed.
  const result = await VantorelBottomSheet.show(ref.read(navigatorProvider), {
    title,
    builder: () => <OrderSheet>{content}</OrderSheet>,
  });
  // Whoever comes back begins anew.
  ref.read(autobidOf(lot).notifier).resetState();
  // A dismissed sheet counts as a no, like any result other than 'goOn'.
  return result === 'goOn';
}

async function modify(ref: Reader, lot: LotContext, title: (s: S) => string, content: ReactElement) {
  // Both sheets are wrapped alike, because the order can disappear during either. If it does so
  // during the first, that sheet closes without 'goOn' and the deletion isn't offered.
  const showHeld = (title: (s: S) => string, content: ReactElement) =>
    show(ref, lot, title, <HeldOrder lot={lot}>{content}</HeldOrder>);
  if (await showHeld(title, content)) {
    // By now show() has reset the autobid state, so the deletion starts without an amount typed in
    // the first sheet.
    await showHeld((s) => s.deleteOrderTranslations, <DeleteAutobidModal lot={lot} />);
  }
}

export const openAddLiveAutobid: Behind<'addLiveAutobid'> = async (ref, lot) => {
  await show(ref, lot, (s) => s.depositOrder, <AddLiveAutobidModal lot={lot} />);
};

export const openModifyLiveAutobid: Behind<'modifyLiveAutobid'> = (ref, lot) =>
  modify(ref, lot, (s) => s.updateAutoBidTitle, <ModifyLiveAutobidModal lot={lot} />);

export const openAddOnlineAutobid: Behind<'addOnlineAutobid'> = async (ref, given) => {
  // The online doors are given a lot of another type than the live ones, and the sheets work with
  // a LotContext, so it is converted here.
  const lot = LotContext.fromDozLot(given);
  await show(ref, lot, (s) => s.depositOrder, <AddOnlineAutobidModal lot={lot} />);
};

export const openModifyOnlineAutobid: Behind<'modifyOnlineAutobid'> = (ref, given) => {
  // Converted once, so both the held order and its deletion work with the same lot object.
  const lot = LotContext.fromDozLot(given);
  return modify(ref, lot, (s) => s.depositOrder, <ModifyOnlineAutobidModal lot={lot} />);
};

/**
 * The order sheet opens after the warning has closed, not on top of it. Whether the warning is due
 * at all is up to the caller: the stored choice not to see it again isn't read here.
 */
export const openOrderWarning: Behind<'orderWarning'> = async (ref, lot) => {
  if (await show(ref, lot, (s) => s.depositOrder, <OrderWarningDialog lot={lot} />)) {
    await openAddLiveAutobid(ref, lot);
  }
};
