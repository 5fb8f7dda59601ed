/*
 * Ties labels to groups of category ids and leads back from ids to their label, by comparing whole
 * groups.
 */
import type { S } from '#l10n/s';

export interface AlertCateg {
  readonly label: string;
  /** The house's categories that it stands for. */
  readonly ids: readonly number[];
}

/**
 * Built from the given texts, so the labels follow the language. No id stands in two groups.
 */
export const getBriselCategs = (s: S): readonly AlertCateg[] => [
  { label: s.categoriesAlertBriselGraphArt, ids: [164, 626] },
  { label: s.categoriesAlertBriselSculpture, ids: [40] },
  { label: s.categoriesAlertBriselJewel, ids: [1, 622] },
  { label: s.categoriesAlerteBriselWine, ids: [187] },
  { label: s.categoriesAlerteBriselCollectible, ids: [14, 26, 206, 615] },
  { label: s.categoriesAlerteBriselFashion, ids: [204] },
  { label: s.categoriesAlerteBriselTable, ids: [205] },
  { label: s.categoriesAlerteBriselBooks, ids: [203] },
  { label: s.categoriesAlerteBriselAsian, ids: [43] },
  { label: s.categoriesAlerteBriselWorld, ids: [5, 16, 126, 152, 312] },
  { label: s.categoriesAlerteBriselFurniture, ids: [199, 230, 617, 625] },
];

/**
 * The order does not matter: [164, 626] is the same as [626, 164]. It counts on lists without
 * repeated ids.
 */
export const isSame = (one: readonly number[], other: readonly number[]) =>
  one.length === other.length && one.every((id) => other.includes(id));

/**
 * A part of a group is not enough: [164] alone finds nothing.
 */
export const categOf = (categs: readonly AlertCateg[], ids: readonly number[]): AlertCateg | undefined =>
  categs.find((categ) => isSame(categ.ids, ids));
