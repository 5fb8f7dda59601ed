/*
 * Holds the table of objects that lots are made from and writes the catalogue text for one of
 * them. Each row goes through `kind`, which looks up the category's ancestors at once, so the
 * category table must be filled before this module loads. `describeObject` joins a kind's name to
 * fixed phrases and to figures drawn from the seed, picking each phrase by language.
 */
import { briselCategories } from '../../src/stores/catalogue/category-tables';
import type { Subject } from './pictures';
import { Random } from './random';

/**
 * This order is the index into `Texts`: a language added or moved here needs the same change in
 * each row of `kinds` and in the phrases below.
 */
export const languages = ['en', 'fr', 'de', 'es', 'it', 'zh'] as const;
/**
 * Derived from the array, so a new language widens the type too; without `as const` it would be
 * plain string.
 */
export type Language = (typeof languages)[number];

/** One text in the order of `languages`. */
export type Texts = readonly string[];

/**
 * `Texts` does not fix its length, so the compiler accepts a row with five names; the `!` rests on
 * there being a text for each language.
 */
export const inLanguage = (texts: Texts, language: Language) => texts[languages.indexOf(language)]!;

/** What people bring to an auction: its category with those above it, what it fetches, what it is called. */
export interface Kind {
  /**
   * Has to be a key of `subjects` in pictures.ts, so a row without a drawing does not compile.
   */
  subject: Subject;
  /**
   * From the topmost category down to the object's own, as `pathTo` builds it.
   */
  categories: readonly number[];
  /** About how high, in centimetres. */
  size: number;
  /**
   * Both must be above zero, as `makeLot` takes their ratio. They bound the lower estimate before
   * rounding; the upper estimate may go beyond `high`.
   */
  worth: readonly [low: number, high: number];
  name: Texts;
}

/**
 * The names are a rest parameter and so come last, in the order of `languages`.
 */
const kind = (
  subject: Subject,
  category: number,
  size: number,
  low: number,
  high: number,
  ...name: string[]
): Kind => ({ subject, categories: pathTo(category), size, worth: [low, high], name });

/** A category after those above it. */
export function pathTo(category: number): number[] {
  // A category that the table lacks has no parent to read, so it counts as a top one and comes
  // back alone.
  const parent = briselCategories.get(category)?.parentId;
  // The parent's path goes in front: if 5 lay under 3 and 3 under 1, the result would be [1, 3,
  // 5]. Parents must not form a loop, or the calls would not end.
  return parent === undefined ? [category] : [...pathTo(parent), category];
}

// biome-ignore format: one object a line
export const kinds: readonly Kind[] = [
  kind('ring', 650, 2, 400, 9000, 'Gold ring set with a sapphire', 'Bague en or sertie d’un saphir', 'Goldring mit Saphir', 'Anillo de oro con zafiro', 'Anello in oro con zaffiro', '金镶蓝宝石戒指'),
  kind('painting', 156, 60, 600, 30000, 'Landscape at dusk, oil on canvas', 'Paysage au crépuscule, huile sur toile', 'Landschaft in der Dämmerung, Öl auf Leinwand', 'Paisaje al atardecer, óleo sobre lienzo', 'Paesaggio al crepuscolo, olio su tela', '暮色风景，布面油画'),
  kind('armchair', 719, 100, 150, 2400, 'Upholstered wing armchair', 'Bergère à oreilles garnie', 'Gepolsterter Ohrensessel', 'Sillón orejero tapizado', 'Poltrona bergère imbottita', '软垫高背扶手椅'),
  kind('vase', 43, 40, 200, 12000, 'Baluster vase in enamelled porcelain', 'Vase balustre en porcelaine émaillée', 'Balustervase aus emailliertem Porzellan', 'Jarrón de balaustre en porcelana esmaltada', 'Vaso a balaustro in porcellana smaltata', '珐琅彩瓷瓶'),
  kind('watch', 9, 4, 300, 8000, 'Automatic wristwatch in steel and gold', 'Montre-bracelet automatique en acier et or', 'Automatische Armbanduhr in Stahl und Gold', 'Reloj de pulsera automático en acero y oro', 'Orologio da polso automatico in acciaio e oro', '钢金自动腕表'),
  kind('canvas', 75, 90, 500, 25000, 'Composition, acrylic on canvas', 'Composition, acrylique sur toile', 'Komposition, Acryl auf Leinwand', 'Composición, acrílico sobre lienzo', 'Composizione, acrilico su tela', '构图，布面丙烯'),
  kind('handbag', 697, 25, 200, 6000, 'Grained leather handbag', 'Sac à main en cuir grainé', 'Handtasche aus genarbtem Leder', 'Bolso de piel granulada', 'Borsa in pelle martellata', '荔枝纹皮手袋'),
  kind('sculpture', 635, 50, 400, 18000, 'Dancer, bronze with patina', 'Danseuse, bronze patiné', 'Tänzerin, patinierte Bronze', 'Bailarina, bronce patinado', 'Danzatrice, bronzo patinato', '舞者，铜雕'),
  kind('bottle', 727, 30, 40, 1500, 'Red wine, six bottles in a wooden case', 'Vin rouge, six bouteilles en caisse bois', 'Rotwein, sechs Flaschen in Holzkiste', 'Vino tinto, seis botellas en caja de madera', 'Vino rosso, sei bottiglie in cassa di legno', '红葡萄酒六瓶木箱装'),
  kind('commode', 1108, 85, 300, 9000, 'Marquetry chest of drawers with a marble top', 'Commode en marqueterie, dessus de marbre', 'Intarsierte Kommode mit Marmorplatte', 'Cómoda de marquetería con tapa de mármol', 'Cassettone intarsiato con piano in marmo', '大理石面镶嵌抽屉柜'),
  kind('silver', 629, 20, 120, 2600, 'Silver teapot with an ebony handle', 'Théière en argent, anse en ébène', 'Silberne Teekanne mit Ebenholzgriff', 'Tetera de plata con asa de ébano', 'Teiera in argento con manico in ebano', '乌木柄银茶壶'),
  kind('comic', 27, 45, 30, 1800, 'Original page, ink and gouache', 'Planche originale, encre et gouache', 'Originalseite, Tusche und Gouache', 'Página original, tinta y gouache', 'Tavola originale, inchiostro e tempera', '漫画原稿，墨水水粉'),
  kind('lamp', 669, 55, 60, 1600, 'Table lamp with a turned brass foot', 'Lampe de table à pied en laiton tourné', 'Tischlampe mit gedrechseltem Messingfuß', 'Lámpara de mesa con pie de latón torneado', 'Lampada da tavolo con piede in ottone tornito', '黄铜台灯'),
  kind('coin', 699, 3, 50, 4000, 'Gold coin, very fine', 'Monnaie d’or, très beau', 'Goldmünze, sehr schön', 'Moneda de oro, muy bien conservada', 'Moneta d’oro, bellissima', '金币，品相极佳'),
  kind('violin', 707, 60, 200, 15000, 'Violin with its bow and case', 'Violon, son archet et son étui', 'Geige mit Bogen und Kasten', 'Violín con arco y estuche', 'Violino con archetto e custodia', '小提琴连弓及琴盒'),
  kind('toy', 615, 14, 20, 900, 'Tinplate motor car with clockwork', 'Automobile mécanique en tôle', 'Blechauto mit Uhrwerk', 'Automóvil de hojalata con cuerda', 'Automobile in latta a molla', '发条铁皮汽车'),
  kind('mask', 5, 35, 150, 7000, 'Carved mask, hard wood', 'Masque sculpté, bois dur', 'Geschnitzte Maske, Hartholz', 'Máscara tallada, madera dura', 'Maschera intagliata, legno duro', '硬木雕刻面具'),
  kind('sword', 671, 95, 120, 3500, 'Officer’s sword with a gilt guard', 'Épée d’officier à garde dorée', 'Offiziersdegen mit vergoldetem Gefäß', 'Espada de oficial con guarda dorada', 'Spada da ufficiale con guardia dorata', '镀金护手军官佩剑'),
  kind('book', 418, 24, 40, 3200, 'Travels in four volumes, contemporary calf', 'Voyages en quatre volumes, veau d’époque', 'Reisen in vier Bänden, Kalbleder der Zeit', 'Viajes en cuatro volúmenes, piel de época', 'Viaggi in quattro volumi, vitello coevo', '游记四卷，原装小牛皮'),
  kind('print', 50, 50, 60, 2500, 'Hills in the morning, signed lithograph', 'Collines au matin, lithographie signée', 'Hügel am Morgen, signierte Lithografie', 'Colinas por la mañana, litografía firmada', 'Colline al mattino, litografia firmata', '晨山，签名石版画'),
  kind('necklace', 655, 45, 300, 7000, 'Pearl necklace with an emerald pendant', 'Collier de perles, pendentif émeraude', 'Perlenkette mit Smaragdanhänger', 'Collar de perlas con colgante de esmeralda', 'Collana di perle con pendente di smeraldo', '祖母绿吊坠珍珠项链'),
  kind('clock', 437, 38, 90, 2800, 'Mantel clock in veneered wood', 'Pendule de cheminée en bois plaqué', 'Kaminuhr in furniertem Holz', 'Reloj de chimenea en madera chapada', 'Orologio da camino in legno impiallacciato', '贴木壁炉钟'),
  kind('table', 689, 75, 100, 5000, 'Oval dining table', 'Table de salle à manger ovale', 'Ovaler Esstisch', 'Mesa de comedor ovalada', 'Tavolo da pranzo ovale', '椭圆餐桌'),
  kind('carpet', 41, 280, 150, 8000, 'Hand-knotted wool carpet', 'Tapis en laine noué main', 'Handgeknüpfter Wollteppich', 'Alfombra de lana anudada a mano', 'Tappeto in lana annodato a mano', '手工打结羊毛地毯'),
];

const circa: Texts = ['circa', 'vers', 'um', 'hacia', 'circa', '约'];
const condition: Texts = [
  'In good condition, with the small traces that use leaves. Ask the house for a condition report.',
  'Bon état, petites traces d’usage. Rapport de condition sur demande.',
  'Guter Zustand, kleine Gebrauchsspuren. Zustandsbericht auf Anfrage.',
  'Buen estado, pequeñas huellas de uso. Informe de estado a petición.',
  'Buono stato, piccoli segni d’uso. Rapporto sullo stato su richiesta.',
  '状况良好，略有使用痕迹。可索取品相报告。',
];
/**
 * 'Alt.' stands twice because Spanish and Italian share it; dropping one would move the Chinese
 * word out of its place.
 */
const height: Texts = ['Height', 'Haut.', 'Höhe', 'Alt.', 'Alt.', '高'];
const width: Texts = ['width', 'larg.', 'Breite', 'anch.', 'larg.', '宽'];

/** What the catalogue says about the object that `seed` stands for. */
export function describeObject({ name, size }: Kind, seed: number, language: Language): string {
  // Seeded without regard to the language, so that one object keeps its year and measures in each
  // translation.
  const chance = new Random(seed);
  const text = (texts: Texts) => inLanguage(texts, language);
  // Draws a decade, so the year ends in zero: 184 becomes 1840.
  const year = chance.whole(172, 198) * 10;
  // Height is drawn before width. Rounding up gives whole centimetres, at least one: a ring of
  // size 2 with a share of 0.7 comes to 1.4, hence 2 cm.
  const [high, wide] = [chance.between(0.7, 1.5), chance.between(0.5, 1.4)].map((share) =>
    Math.ceil(size * share),
  );
  // The line breaks are HTML, so the text has to be shown as markup.
  return `${text(name)}, ${text(circa)} ${year}.<BR />${text(height)} ${high} cm, ${text(width)} ${wide} cm.<BR />${text(condition)}`;
}
