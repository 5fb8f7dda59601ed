import { share } from '#platform/share';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { lotToScrollToStateProvider } from '#stores/catalogue/lot-to-scroll-to';
import { equals } from '#values/equality';

export interface LotDetailCollectionState {
  readonly lotIds: readonly number[];
  /** The place in `lotIds` of the lot on screen. */
  readonly selectedLot: number;
}

/** The lots of one pager, and which of them is on screen. */
export class LotDetailCollectionNotifier extends BaseNotifier<LotDetailCollectionState> {
  constructor(
    private readonly ref: Ref,
    initialLotId: number,
  ) {
    super({ lotIds: [initialLotId], selectedLot: 0 });
  }

  get selectedLotId(): number {
    return this.state.lotIds[this.state.selectedLot]!;
  }

  /**
   * Takes over a changed list. The lot on screen stays, wherever it is now, and alone when the list no longer
   * has it: nobody must find another lot under the finger that is about to bid.
   */
  updateLots(listed: readonly number[]) {
    const { lotIds, selectedLot } = this.state;
    const current = this.selectedLotId;
    const place = listed[selectedLot] === current ? selectedLot : listed.indexOf(current);
    const others = lotIds.filter((id) => id !== current);
    // Only a lot that the user has just taken out of the list makes way for its neighbour.
    const wasRemoved = others.length > 0 && equals(others, listed);
    if (place >= 0) this.state = { lotIds: listed, selectedLot: place };
    else if (wasRemoved) {
      this.state = { lotIds: listed, selectedLot: Math.min(selectedLot, listed.length - 1) };
    } else this.state = { lotIds: [current], selectedLot: 0 };
  }

  selectLot(index: number) {
    this.state = { ...this.state, selectedLot: index };
    const lotId = this.selectedLotId;
    this.ref.read(lotToScrollToStateProvider.notifier).state = { index, lotId };
  }

  share(message: (lotId: string) => string) {
    return share(message(String(this.selectedLotId)));
  }
}

/** One for each pager on the stack, known by its layer: two of them can show the same list. */
export const lotDetailCollectionProvider = notifierFamily(
  (ref, { initialLotId }: { layer: number; initialLotId: number }) =>
    new LotDetailCollectionNotifier(ref, initialLotId),
);
