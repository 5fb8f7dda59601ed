/*
 * Describes news articles in full and thumbnail form, the replies that carry them, and a separate
 * paged news query with its own simpler record. Search results hold thumbnails, while a
 * single-article reply pairs the full article with thumbnails and a sale card. Both category
 * enumerations are built from the same newsCategories constant, so a change there reaches articles
 * and thumbnails together.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { integer, list, map, text } from '#values/type';
import { newsCategories } from '../constants';
import { DozSaleCard } from '../sale';
import { Banner } from './banner';

export const DozActuCategoryEnum = enumeration('DozActuCategoryEnum', newsCategories);
export type DozActuCategoryEnum = ValueOf<typeof DozActuCategoryEnum>;

export const DozActu = model('DozActu', {
  category: DozActuCategoryEnum,
  date: integer,
  id: integer,
  photo: text,
  saleId: integer,
  slugs: map(text),
  summary: text,
  text: text,
  title: text,
  url: text,
});
export interface DozActu extends ValueOf<typeof DozActu> {}

export const ActuThumbnailCategoryEnum = enumeration('ActuThumbnailCategoryEnum', newsCategories);
export type ActuThumbnailCategoryEnum = ValueOf<typeof ActuThumbnailCategoryEnum>;

/**
 * Carries endDate, which the full article lacks, but leaves out summary, text, url and saleId, so
 * a thumbnail can't stand in for a DozActu.
 */
export const ActuThumbnail = model('ActuThumbnail', {
  category: ActuThumbnailCategoryEnum,
  date: integer,
  endDate: integer,
  id: integer,
  photo: text,
  slugs: map(text),
  title: text,
});
export interface ActuThumbnail extends ValueOf<typeof ActuThumbnail> {}

/**
 * totalCount is carried apart from the list, so a caller shouldn't take the length of actus as the
 * total.
 */
export const SearchActuResponse = model('SearchActuResponse', {
  actus: list(ActuThumbnail),
  latest: ActuThumbnail,
  totalCount: integer,
});
export interface SearchActuResponse extends ValueOf<typeof SearchActuResponse> {}

export const ActuResponse = model('ActuResponse', {
  actu: DozActu,
  latestActuThumbnails: list(ActuThumbnail),
  sale: DozSaleCard,
});
export interface ActuResponse extends ValueOf<typeof ActuResponse> {}

export const EditoResponse = model('EditoResponse', {
  actusEn: list(DozActu),
  actusFr: list(DozActu),
  banners: list(Banner),
});
export interface EditoResponse extends ValueOf<typeof EditoResponse> {}

/**
 * Unlike in the two article models, type is free text here and isn't tied to newsCategories.
 */
export const News = model('News', {
  date: integer,
  id: integer,
  image: text,
  summary: text,
  title: text,
  type: text,
});
export interface News extends ValueOf<typeof News> {}

export const GetNewsRequest = model('GetNewsRequest', {
  lang: text,
  page: integer,
  q: text,
  type: text,
});
export interface GetNewsRequest extends ValueOf<typeof GetNewsRequest> {}

export const GetNewsResponse = model('GetNewsResponse', {
  count: integer,
  news: list(News),
});
export interface GetNewsResponse extends ValueOf<typeof GetNewsResponse> {}
