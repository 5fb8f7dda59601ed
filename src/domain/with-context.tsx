/*
 * Hands a lot or a sale down the element tree through two React contexts. Each `of` reads the
 * nearest provider above its caller and throws when there is none, so callers need no check for
 * undefined.
 */
import { createContext, type ReactNode, useContext } from 'react';
import type { LotContext } from './lot-context';
import type { SaleContext } from './sale-context';

const NearestLot = createContext<LotContext | undefined>(undefined);
const NearestSale = createContext<SaleContext | undefined>(undefined);

function nearest<T>(value: T | undefined): T {
  if (!value) throw new Error('No such context around this element');
  return value;
}

/** Everything inside is about this lot. */
export function WithLotContext({ lot, children }: { lot: LotContext; children: ReactNode }) {
  return <NearestLot value={lot}>{children}</NearestLot>;
}
// Calls useContext, so it is bound by the rules of hooks: call it while rendering, not in a tap
// handler.
WithLotContext.of = (): LotContext => nearest(useContext(NearestLot));

/** Everything inside is about this sale. */
export function WithSaleContext({ sale, children }: { sale: SaleContext; children: ReactNode }) {
  return <NearestSale value={sale}>{children}</NearestSale>;
}
WithSaleContext.of = (): SaleContext => nearest(useContext(NearestSale));
