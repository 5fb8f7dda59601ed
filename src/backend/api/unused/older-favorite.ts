/*
 * Describes two favourites replies and a category list. One favourites reply keeps lots and sales
 * in maps, the other keeps lots in a list, so code that walks one form can't be reused unchanged
 * for the other.
 */
import { model, type ValueOf } from '#values/model';
import { integer, list, map, text } from '#values/type';
import { Lot } from '../older-lot';
import { Sale } from '../older-sale';

export const MobileFavorisResponse = model('MobileFavorisResponse', {
  lots: map(Lot),
  sales: map(Sale),
});
export interface MobileFavorisResponse extends ValueOf<typeof MobileFavorisResponse> {}

export const ListUserFavorisResponse = model('ListUserFavorisResponse', {
  lots: list(Lot),
});
export interface ListUserFavorisResponse extends ValueOf<typeof ListUserFavorisResponse> {}

/**
 * The hierarchy is expressed through parentId rather than nesting, so the flat list in
 * ListResponse can hold parents and children alike.
 */
export const Category = model('Category', {
  id: integer,
  img: text,
  name: text,
  parentId: integer,
  priority: integer,
});
export interface Category extends ValueOf<typeof Category> {}

export const ListResponse = model('ListResponse', {
  categories: list(Category),
});
export interface ListResponse extends ValueOf<typeof ListResponse> {}
