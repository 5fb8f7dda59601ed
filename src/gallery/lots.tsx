/*
 * Draws lot tiles, an exhibition card, fact lines and photo mosaics from made-up backend objects.
 * The card helper completes a few chosen fields into a full lot, and inHours places its dates
 * relative to now, so countdowns look the same whenever the gallery is opened. Both are called
 * while an entry is drawn, which means a new render also moves the dates.
 */
import { MobileHotelExpo } from '#backend/api/exhibition';
import {
  DozLotCard,
  DozLotCardSaleStatusEnum as Status,
  DozLotCardTransportSizeEnum as TransportSize,
  DozLotCardSaleTypeEnum as Type,
} from '#backend/api/lot';
import { ViewModePicker } from '#lots/lists/view-mode-picker';
import { PhotosBlockPreview } from '#lots/photos/photos-block-preview';
import { ExpoCard } from '#lots/sales/expo-card';
import { BatchTile } from '#lots/tiles/batch-tile';
import { IconLabelLine } from '#lots/tiles/icon-label-line';
import { Page, type Samples } from './samples';

const nothing = () => {};
/**
 * Gives Unix time in whole seconds, not the milliseconds of Date.now(). For 0.99 hours it adds
 * 3,564 seconds, which is 59 minutes and 24 seconds from now.
 */
const inHours = (hours: number) => Math.floor(Date.now() / 1000 + hours * 3600);

/**
 * The given fields are spread last and win over the defaults. That holds for an explicit undefined
 * too: passing lowEstim: undefined removes the estimate instead of leaving 120,000 in place.
 */
const card = (fields: Partial<Parameters<typeof DozLotCard.build>[0]>) =>
  DozLotCard.build({
    auctioneerId: 1,
    id: 7,
    num_: 12,
    saleId: 3,
    slug: 'sessel',
    description: 'Gepolsterter Ohrensessel, um 1900.',
    saleStatus: Status.CREATED,
    saleType: Type.LIVE,
    transportSize: TransportSize.S,
    date: inHours(100),
    lowEstim: 120_000,
    ...fields,
  });

/**
 * Spread first in a card's fields, so that a value written after it takes precedence: the third
 * tile replaces the current bid of 1,250,000 with 10,500.
 */
const timed = { saleType: Type.ONLINE, currentBid: 1_250_000, nextBid: 1_300_000 };

export const samples: Samples = {
  // Six cases side by side: a professional lot, online lots ending just under a day and just under
  // an hour from now, a sale in progress, a closed sale and a lot without estimate. 23.99 and 0.99
  // sit right below the full 24 hours and the full hour.
  Tiles: () => (
    <Page>
      <div style={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 8, padding: 8 }}>
        {[
          card({ forProsOnly: true }),
          card({ ...timed, bidEndDate: inHours(23.99), forProsOnly: true, saleFees: 20 }),
          card({ ...timed, bidEndDate: inHours(0.99), currentBid: 10_500 }),
          card({ saleStatus: Status.IN_PROGRESS, saleFees: 20 }),
          card({ saleStatus: Status.CLOSED }),
          card({ lowEstim: undefined }),
        ].map((lot, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: samples are known by their place
          <BatchTile key={index} lot={lot} onTap={nothing} showLabel origin="recommended" />
        ))}
      </div>
    </Page>
  ),
  // The sale lies 600 hours ahead, which is 25 days, while the opening hours are fixed strings.
  Exhibitions: () => (
    <Page>
      <ExpoCard
        expo={MobileHotelExpo.build({
          room: 'Salle 5-6',
          startHour: '11h00',
          endHour: '18h00',
          v360: 'rooms/5',
          sale: { id: 3, title: 'Möbel und Kunstobjekte', cpName: 'Verlant & Associés', date: inHours(600) },
        })}
        onTap={nothing}
      />
    </Page>
  ),
  Facts: () => (
    <>
      <IconLabelLine icon="hammer" text="Verlant & Associés" />
      <IconLabelLine icon="calendarBlank" text="Versteigerung am Donnerstag, 14. Mai 2027 um 14:30 Uhr" />
    </>
  ),
  Mosaics: () => (
    <div style={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 8 }}>
      {[1, 2, 3, 7].map((count) => (
        <PhotosBlockPreview key={count} photos={Array(count).fill('/none.jpg')} onTap={nothing} />
      ))}
    </div>
  ),
  'View modes': () => <ViewModePicker origin="bids" />,
};
