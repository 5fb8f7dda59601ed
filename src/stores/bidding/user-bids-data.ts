/** Whole currency units by lot id. */
type Amounts = ReadonlyMap<number, number>;

export interface AutobidsData {
  /** Orders for live sales. */
  readonly live: Amounts;
  readonly online: Amounts;
}

export interface UserBidsData {
  /** The user's highest bid on each timed lot. */
  readonly bids: Amounts;
  readonly autobids: AutobidsData;
}

const zero: UserBidsData = { bids: new Map(), autobids: { live: new Map(), online: new Map() } };
export const UserBidsData = { zero };

/** Without an amount the lot goes. */
function withAmount(amounts: Amounts, lotId: number, amount?: number): Amounts {
  const next = new Map(amounts);
  if (amount === undefined) next.delete(lotId);
  else next.set(lotId, amount);
  return next;
}

export const withBid = ({ bids, autobids }: UserBidsData, lotId: number, amount?: number): UserBidsData => ({
  bids: withAmount(bids, lotId, amount),
  autobids,
});

export const withAutobid = (
  { bids, autobids }: UserBidsData,
  kind: keyof AutobidsData,
  lotId: number,
  amount?: number,
): UserBidsData => ({ bids, autobids: { ...autobids, [kind]: withAmount(autobids[kind], lotId, amount) } });
