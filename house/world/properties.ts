/*
 * Turns the numbers in a lot's attributes into words. A property number finds its entry in one
 * map, a value number finds a row in that entry's list, and `inLanguage` takes the wording from
 * the row.
 */
import { inLanguage, type Language, type Texts } from './objects';
import type { Attribute } from './sale';

/**
 * Rows are found by their place: value 3 reads index 2, Red, so moving a row changes the colour of
 * attributes that hold its number.
 */
const colors: Texts[] = [
  ['Black', 'Noir', 'Schwarz', 'Negro', 'Nero', '黑色'],
  ['White', 'Blanc', 'Weiß', 'Blanco', 'Bianco', '白色'],
  ['Red', 'Rouge', 'Rot', 'Rojo', 'Rosso', '红色'],
  ['Blue', 'Bleu', 'Blau', 'Azul', 'Blu', '蓝色'],
  ['Green', 'Vert', 'Grün', 'Verde', 'Verde', '绿色'],
  ['Yellow', 'Jaune', 'Gelb', 'Amarillo', 'Giallo', '黄色'],
  ['Brown', 'Marron', 'Braun', 'Marrón', 'Marrone', '棕色'],
  ['Grey', 'Gris', 'Grau', 'Gris', 'Grigio', '灰色'],
  ['Gold', 'Doré', 'Gold', 'Dorado', 'Oro', '金色'],
  ['Silver', 'Argenté', 'Silber', 'Plateado', 'Argento', '银色'],
];

const makers = 'Arvenne,Belcourt,Castelo,Dorvane,Elmqvist,Fontaroy,Galhardo,Halbern,Isolde & Fils'
  .split(',')
  .map((name) => Array<string>(6).fill(name));

/**
 * Property 27 has no numbered values, so its attributes need a `text`, which `lotRecord` takes
 * before it asks `valueLabel`.
 */
const properties = new Map<number, { label: Texts; values: Texts[] }>([
  [2, { label: ['Brand', 'Marque', 'Marke', 'Marca', 'Marca', '品牌'], values: makers }],
  [10, { label: ['Colour', 'Couleur', 'Farbe', 'Color', 'Colore', '颜色'], values: colors }],
  [27, { label: ['Video', 'Vidéo', 'Video', 'Vídeo', 'Video', '视频'], values: [] }],
]);

export const propertyLabel = (property: number, language: Language) =>
  inLanguage(properties.get(property)!.label, language);

/** Values are numbered from 1. */
export const valueLabel = ({ property, value }: Attribute, language: Language) =>
  inLanguage(properties.get(property)!.values[value - 1]!, language);

/** The properties that a search can be narrowed by. */
export const filteredProperties = [2, 10];
