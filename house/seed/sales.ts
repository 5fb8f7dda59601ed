/*
 * Turns a table of plans into sales with their lots. A plan holds times as distances in seconds,
 * and `seedSales` adds the moment it is given, so the same table yields running, coming and closed
 * sales whenever it is used. Each lot is made from a kind of object that suits the plan, and some
 * then get peculiarities from the lists further down. Other seeds and tests refer to these sales
 * and lots by number, so the numbers have to stay.
 */
import countryList from '../../src/stores/catalogue/countries.json' with { type: 'json' };
import { makeLot, photoOf } from '../world/new-lot';
import { kinds, type Texts } from '../world/objects';
import type { Subject } from '../world/pictures';
import type { Admission, Auctioneer, Lot, Place, Sale, SaleStatus, SaleType } from '../world/sale';

/**
 * Runs while the module loads, so a code that the country list lacks fails right there.
 */
const country = (code: string) => countryList.countries.find(({ codes }) => codes.includes(code))!.id;
const [france, belgium, switzerland] = ['FR', 'BE', 'CH'].map(country) as [number, number, number];

/**
 * Sets Paris and France for each venue, whatever its zip code. The place's `id` and the `number`
 * of its venue are separate: the first three numbers are negative, the fourth isn't.
 */
const venue = (
  id: number,
  key: string,
  number: number,
  name: string,
  street: string,
  zip: string,
): Place => ({
  id,
  name,
  venue: { key, id: number },
  street,
  zip,
  city: 'Paris',
  country: france,
});

const hotel = venue(1, 'HOTEL-BRISEL', -1, 'Hôtel Brisel', '9, rue des Enchères', '75009');
const cityCentre = venue(2, 'CITY-CENTRE', -2, '', '14, place du Marteau', '75002');
const annex = venue(
  3,
  'ANNEX-EAST',
  -3,
  'Brisel Annexe Est, Entrepôts et Magasins généraux de Saint-Aubert',
  '70, quai des Ventes',
  '93100',
);
const expoCentre = venue(
  4,
  'EXPO-CENTRE-SOUTH',
  4,
  'Centre d’exposition Sud',
  '1, allée des Halles',
  '94150',
);
/**
 * This place and the next two have neither name nor `venue`, and two lie abroad, so they are
 * written out.
 */
const lyon: Place = { id: 5, street: '3, montée du Catalogue', zip: '69005', city: 'Lyon', country: france };
const brussels: Place = {
  id: 6,
  street: '21, rue du Sablier',
  zip: '1000',
  city: 'Bruxelles',
  country: belgium,
};
const geneva: Place = {
  id: 7,
  street: '5, quai de l’Horloge',
  zip: '1204',
  city: 'Genève',
  country: switzerland,
};

/**
 * `satisfies` checks each entry but keeps the keys, so a misspelt name in a plan doesn't compile.
 * The entries differ in what they leave out: one has no `pspid`, some have no telephone or e-mail
 * address, and only one has a `delivery` text.
 */
const auctioneers = {
  verlant: {
    id: 11,
    name: 'Verlant & Associés, Hôtel des Ventes de Saint-Germain-en-Laye',
    type: 'CP',
    pspid: 'verlant',
    telephone: '+33145550111',
    email: 'contact@verlant.example',
  },
  morvan: {
    id: 12,
    name: 'Maison Morvan',
    type: 'CP',
    pspid: 'morvan',
    delivery: 'Maison Morvan delivers in the city every Thursday.',
  },
  castel: { id: 13, name: 'Castel Enchères', type: 'CP', pspid: 'castel', email: 'ventes@castel.example' },
  harbour: {
    id: 21,
    name: 'Harbour Clearance',
    type: 'STOCKER',
    telephone: '+33145550121',
    email: 'stock@harbour.example',
  },
  town: { id: 31, name: 'Ville de Saint-Aubert', type: 'COLLECTIVITY', pspid: 'saint-aubert' },
} satisfies Record<string, Auctioneer>;

const day = 86_400;

interface Plan {
  type: SaleType;
  /**
   * Left out, it follows from `starts`: in progress for a negative number, otherwise created.
   * Closed and paused sales must say so.
   */
  status?: SaleStatus;
  /** Seconds from the seed's moment. */
  starts: number;
  /**
   * How many lots to make, numbered from 1.
   */
  lots: number;
  /**
   * Without it the lots are drawn from the full list of kinds.
   */
  subjects?: Subject[];
  /**
   * Six texts in a fixed order: English, French, German, Spanish, Italian, Chinese. The list is
   * cast to `Texts` later, so a missing one isn't noticed here.
   */
  title: string[];
  auctioneer: Auctioneer;
  place: Place;
  currency?: string;
  fees?: number;
  /**
   * Its `depositStartDate` is a distance from the seed's moment too, and becomes a date in
   * `seedSales`.
   */
  admission?: Admission;
  /**
   * Counts from the seed's moment, not from the sale's start: `-day` on sale 109 closed its
   * registration yesterday, though the sale begins in five days.
   */
  deadline?: number;
  room?: string;
  v360?: string;
  video?: Sale['video'];
  /**
   * How many to take from the front of the list of transporters; none by default.
   */
  transporters?: number;
}

// biome-ignore format: one sale a line
const plans: Record<number, Plan> = {
  101: { type: 'LIVE', status: 'IN_PROGRESS', starts: -600, lots: 24, video: 'RED5', room: '5-6', v360: 'rooms/5', transporters: 2, title: ['Classic furniture and works of art', 'Mobilier et objets d’art', 'Möbel und Kunstobjekte', 'Muebles y objetos de arte', 'Mobili e oggetti d’arte', '古典家具与艺术品'], auctioneer: auctioneers.verlant, place: hotel, admission: { limit: 5000 } },
  102: { type: 'LIVE', starts: 60, lots: 30, currency: 'USD', video: 'PHENIX', room: '1', v360: 'rooms/1', transporters: 1, title: ['Jewellery and watches', 'Bijoux et montres', 'Schmuck und Uhren', 'Joyas y relojes', 'Gioielli e orologi', '珠宝与钟表'], subjects: ['ring', 'watch', 'necklace', 'clock', 'handbag', 'coin'], auctioneer: auctioneers.morvan, place: hotel },
  103: { type: 'LIVE', starts: day, lots: 40, room: '2', v360: 'rooms/2', title: ['Paintings from the 17th to the 20th century', 'Tableaux du XVIIe au XXe siècle', 'Gemälde vom 17. bis 20. Jahrhundert', 'Cuadros de los siglos XVII al XX', 'Dipinti dal XVII al XX secolo', '十七至二十世纪绘画'], subjects: ['painting', 'canvas', 'print', 'sculpture', 'vase'], auctioneer: auctioneers.verlant, place: cityCentre },
  104: { type: 'LIVE', starts: 3 * day, lots: 18, room: '2', v360: 'rooms/2b', title: ['A great cellar', 'Une grande cave', 'Ein großer Weinkeller', 'Una gran bodega', 'Una grande cantina', '名窖佳酿'], subjects: ['bottle', 'silver'], auctioneer: auctioneers.castel, place: annex, admission: { deposit: 1500 } },
  105: { type: 'LIVE', starts: 60 * day, lots: 12, room: '10', v360: 'rooms/10', title: ['Asian art', 'Arts d’Asie', 'Asiatische Kunst', 'Arte asiático', 'Arte asiatica', '亚洲艺术'], subjects: ['vase', 'sculpture', 'print'], auctioneer: auctioneers.verlant, place: hotel, admission: { deposit: 5000, depositStartDate: 45 * day } },
  106: { type: 'LIVE', starts: 4 * day, lots: 12, title: ['Arms and souvenirs', 'Armes et souvenirs', 'Waffen und Andenken', 'Armas y recuerdos', 'Armi e ricordi', '武器与纪念品'], subjects: ['sword', 'coin', 'book'], auctioneer: auctioneers.castel, place: lyon, admission: { refuses: true } },
  107: { type: 'LIVE', starts: 4 * day, lots: 14, title: ['Strip cartoons and toys', 'Bandes dessinées et jouets', 'Comics und Spielzeug', 'Cómics y juguetes', 'Fumetti e giocattoli', '漫画与玩具'], subjects: ['comic', 'toy'], auctioneer: auctioneers.morvan, place: brussels, admission: { reviews: true } },
  108: { type: 'LIVE', starts: 100 * day, lots: 10, title: ['Sculptures of the 20th century', 'Sculptures du XXe siècle', 'Skulpturen des 20. Jahrhunderts', 'Esculturas del siglo XX', 'Sculture del XX secolo', '二十世纪雕塑'], subjects: ['sculpture'], auctioneer: auctioneers.verlant, place: geneva },
  109: { type: 'LIVE', starts: 5 * day, deadline: -day, lots: 12, title: ['Tribal art', 'Arts premiers', 'Stammeskunst', 'Arte tribal', 'Arte tribale', '部落艺术'], subjects: ['mask', 'carpet'], auctioneer: auctioneers.castel, place: expoCentre },
  110: { type: 'LIVE', status: 'PAUSED', starts: -3600, lots: 16, video: 'DOLBY', title: ['Design of the fifties', 'Design des années 50', 'Design der Fünfziger', 'Diseño de los años 50', 'Design anni Cinquanta', '五十年代设计'], subjects: ['armchair', 'lamp', 'table'], auctioneer: auctioneers.morvan, place: hotel, admission: { limit: -300, coverage: 30 } },
  111: { type: 'LIVE', status: 'CLOSED', starts: -day, lots: 20, transporters: 2, title: ['The library of a traveller', 'Bibliothèque d’un voyageur', 'Bibliothek eines Reisenden', 'Biblioteca de un viajero', 'Biblioteca di un viaggiatore', '旅行家藏书'], subjects: ['book', 'print', 'coin', 'clock'], auctioneer: auctioneers.verlant, place: hotel },
  201: { type: 'ONLINE', starts: 2 * day, lots: 60, fees: 14.4, transporters: 1, title: ['Wide choice online', 'Grand choix en ligne', 'Große Auswahl online', 'Gran selección en línea', 'Ampia scelta online', '在线精选拍卖'], auctioneer: auctioneers.verlant, place: annex, admission: { limit: 1000 } },
  202: { type: 'ONLINE', starts: -120, lots: 40, title: ['Lighting and seating, closing now', 'Luminaires et sièges, clôture en cours', 'Leuchten und Sitzmöbel, endet jetzt', 'Iluminación y asientos, cierre en curso', 'Luci e sedute, in chiusura', '灯具与座椅，正在截拍'], subjects: ['lamp', 'armchair', 'table', 'commode'], auctioneer: auctioneers.castel, place: annex },
  203: { type: 'ONLINE', status: 'CLOSED', starts: -2 * day, lots: 15, transporters: 1, title: ['Vintage handbags', 'Sacs vintage', 'Vintage-Handtaschen', 'Bolsos vintage', 'Borse vintage', '古着手袋'], subjects: ['handbag'], auctioneer: auctioneers.morvan, place: hotel },
  204: { type: 'ONLINE', starts: 6 * day, lots: 12, currency: 'CAD', title: ['Town depot', 'Dépôt municipal', 'Städtisches Depot', 'Depósito municipal', 'Deposito comunale', '市政仓库'], subjects: ['table', 'lamp', 'toy'], auctioneer: auctioneers.town, place: lyon },
  301: { type: 'ENDLESS', starts: 10 * day, deadline: -day, lots: 24, title: ['Always open', 'Vente permanente', 'Immer geöffnet', 'Siempre abierta', 'Sempre aperta', '常设拍卖'], auctioneer: auctioneers.castel, place: annex },
  401: { type: 'CATALOGUE', starts: 12 * day, lots: 16, title: ['Old master drawings', 'Dessins anciens', 'Altmeisterzeichnungen', 'Dibujos antiguos', 'Disegni antichi', '古典大师素描'], subjects: ['print', 'painting'], auctioneer: auctioneers.verlant, place: geneva },
  501: { type: 'LIVE', starts: 7 * day, lots: 14, title: ['Warehouse clearance', 'Déstockage', 'Lagerräumung', 'Liquidación de almacén', 'Svendita di magazzino', '清仓拍卖'], subjects: ['table', 'armchair', 'lamp', 'toy'], auctioneer: auctioneers.harbour, place: expoCentre, admission: { limit: 500 } },
  502: { type: 'AFTER_SALE', starts: 7 * day, lots: 8, title: ['After the sale', 'Vente de gré à gré', 'Nachverkauf', 'Posventa', 'Post vendita', '售后洽购'], subjects: ['table', 'lamp'], auctioneer: auctioneers.harbour, place: expoCentre },
  503: { type: 'COURANTE', starts: 8 * day, lots: 8, title: ['House contents', 'Vente courante', 'Hausrat', 'Enseres', 'Arredi di casa', '家居杂项'], subjects: ['table', 'commode'], auctioneer: auctioneers.harbour, place: expoCentre },
  601: { type: 'ONLINE', starts: 30 * day, lots: 320, title: ['The great autumn sale', 'La grande vente d’automne', 'Die große Herbstauktion', 'La gran subasta de otoño', 'La grande asta d’autunno', '秋季大拍'], auctioneer: auctioneers.morvan, place: expoCentre },
};

/**
 * Plans take these from the front, so with a count of 1 a sale gets the first, and the second
 * appears only where the count is 2.
 */
const transporters = [
  {
    name: 'Porteurs Réunis',
    description: '<p>Deliveries in France and abroad, crates made to measure.</p>',
    phone: '+33145550177',
    email: 'devis@porteurs.example',
    city: 'Paris',
  },
  {
    name: 'Colis Art',
    description: 'Small and precious things by courier.',
    phone: '+33145550178',
    email: 'art@colis.example',
    city: 'Lyon',
  },
];

/** What a buyer meets now and then; each is in the sales 102, 103 and 201, from lot 3 on. */
const oddities: ((lot: Lot) => Partial<Lot>)[] = [
  () => ({ low: undefined, high: undefined }),
  () => ({ high: undefined }),
  () => ({ withoutCurrency: true }),
  () => ({ sous: 'b' }),
  () => ({ prosOnly: true }),
  () => ({
    text: 'Coffret &amp; n&eacute;cessaire de voyage<BR />Cuir &lt;i&gt;grain&eacute;&lt;/i&gt;, 12 pi&egrave;ces',
  }),
  () => ({ text: 'Art déco, 1930' }),
  () => ({ photos: [] }),
  () => ({ photos: [{ path: 'missing/800x600/1.svg', w: 800, h: 600 }] }),
  ({ kind, id }) => ({ photos: [photoOf(kind, `${id}-tall`, [100, 400])] }),
  ({ kind, id }) => ({
    photos: Array.from({ length: 12 }, (_, index) => photoOf(kind, `${id}-${index}`, [1200, 900])),
  }),
  ({ attributes }) => ({ attributes: [...attributes, { property: 27, value: 1, text: 'aqz-KE-bpKQ' }] }),
  () => ({
    documents: [
      { title: 'Condition report', path: 'report.pdf' },
      { title: 'Certificat', path: 'certificate.pdf' },
    ],
  }),
  () => ({ withoutSimilar: true }),
  () => ({ censorship: 'mature' }),
  () => ({ censorship: 'nazi' }),
  () => ({ censorship: 'withdrawn' }),
  () => ({ censorship: 'unpublished' }),
];

/** What auctioneers write doesn't always break where a phone's line ends. */
const unbroken =
  'Biedermeierschreibsekretärgeheimfachschubladenbeschlagsammlung, um 1830.<BR />https://www.verlant.example/catalogues/2026/mobilier-et-objets-d-art/provenance.html';
/** Under the hammer, on top of both feeds, and among what the buyer follows. */
const unbrokenLots = [101_003, 201_038, 201_056, 102_021];

/** Among what the buyer follows and bids on. */
const undatedLots = [102_021, 201_022];
/**
 * The buyer leads this lot below its reserve, so it also turns up among their bids.
 */
const twiceListedLot = 201_023;

/** Only for benchmarks. */
// biome-ignore format: one sale a line
const bigPlans: Record<number, Plan> = {
  701: { type: 'LIVE', starts: day, lots: 1000, title: Array(6).fill('A thousand lots'), auctioneer: auctioneers.castel, place: annex },
  801: { type: 'ONLINE', starts: 5 * day, lots: 3000, title: Array(6).fill('Three thousand lots'), auctioneer: auctioneers.castel, place: annex },
};

/** The house's sales as they stand at a moment in Unix seconds. */
export function seedSales(at: number, big: boolean): Sale[] {
  // Keys that are whole numbers come out in ascending order, so the sales are sorted by id
  // wherever a plan stands in the table. The big plans come on top of the ordinary ones and don't
  // replace them.
  return Object.entries(big ? { ...plans, ...bigPlans } : plans).map(([key, plan]) => {
    const id = Number(key);
    // Keeps the order of `kinds`, not that of the plan's subjects, and a subject brings along each
    // kind that has it. A subject without any kind would leave nothing to choose from.
    const choice = plan.subjects ? kinds.filter(({ subject }) => plan.subjects!.includes(subject)) : kinds;
    const { admission = {} } = plan;
    // Optional times go through `&&`, so a missing one stays undefined instead of turning into a
    // date. Sale 105 opens its deposits 45 days from now, 15 days before it starts. Sales still to
    // come get two viewings of seven hours, two days and one day ahead: sale 103 starts in a day,
    // so its first was yesterday and its second begins at the seed's moment. Sales already started
    // get none.
    const sale: Sale = {
      id,
      type: plan.type,
      status: plan.status ?? (plan.starts < 0 ? 'IN_PROGRESS' : 'CREATED'),
      date: at + plan.starts,
      title: plan.title as Texts,
      auctioneer: plan.auctioneer,
      place: plan.place,
      currency: plan.currency ?? 'EUR',
      fees: plan.fees ?? 25,
      cover: photoOf(choice[id % choice.length]!, `sale-${id}`, [1600, 900]),
      lots: [],
      admission: {
        ...admission,
        depositStartDate: admission.depositStartDate && at + admission.depositStartDate,
      },
      registrationDeadline: plan.deadline && at + plan.deadline,
      exhibitions:
        plan.starts > 0
          ? [-2, -1].map((days) => ({
              place: plan.place,
              startDate: at + plan.starts + days * day,
              endDate: at + plan.starts + days * day + 7 * 3600,
            }))
          : [],
      room: plan.room,
      v360: plan.v360,
      transporters: transporters.slice(0, plan.transporters ?? 0),
      video: plan.video,
    };
    // A third viewing in the hour before the sale, and the only one that names no place.
    if (id === 103) sale.exhibitions.push({ startDate: sale.date - 3600, endDate: sale.date });
    for (let num = 1; num <= plan.lots; num++) {
      // Lots of an online sale end a minute apart. Sale 202 started 120 seconds ago, so its lot 1
      // ended a minute ago, lot 2 ends right now and lot 3 in a minute. In an endless sale a lot
      // ends every eight hours from the seed's moment, lot 3 after a day. Other types find no
      // entry and get no end.
      const end = { ONLINE: sale.date + num * 60, ENDLESS: at + num * 8 * 3600 }[sale.type as string];
      // Goes round the kinds: with six of them, lot 7 has the same kind as lot 1.
      const lot = makeLot(sale, num, choice[(num - 1) % choice.length]!, end);
      // Lot 3 takes the first oddity and lot 20 the eighteenth and last. For other numbers the
      // lookup gives undefined, which `Object.assign` ignores. The hand-set bids on sale 201 begin
      // at lot 21, clear of these.
      if ([102, 103, 201].includes(id)) Object.assign(lot, oddities[num - 3]?.(lot));
      // Comes after the oddities, so this text would win over one of theirs.
      if (unbrokenLots.includes(lot.id)) lot.text = unbroken;
      lot.withoutDate = undatedLots.includes(lot.id);
      lot.isListedTwice = lot.id === twiceListedLot;
      // The lots join the sale one by one, so while `makeLot` runs, `sale.lots` holds only those
      // with lower numbers.
      sale.lots.push(lot);
    }
    return sale;
  });
}
