/*
 * Describes articles in several sizes and pairs them with sale cards. The view carries the full
 * HTML, the card a shorter text and the thumbnail little more than a title; the answers at the end
 * combine these.
 */
import { model, type ValueOf } from '#values/model';
import { boolean, integer, list, text } from '#values/type';
import { DozSaleCard } from './sale';

/**
 * The one article model without an articleId; it has a url instead. Despite its plural, imgs is a
 * single text.
 */
export const JvqArticle = model('JvqArticle', {
  imgs: text,
  title: text,
  type: text,
  url: text,
});
export interface JvqArticle extends ValueOf<typeof JvqArticle> {}

/**
 * publicationDate is read as an integer, not through dateTime. The slug here is the author's; that
 * of the article is found only in the card and the thumbnail.
 */
export const ArticlesalecardJvqArticleView = model('ArticlesalecardJvqArticleView', {
  articleId: integer,
  authorSlug: text,
  firstname: text,
  fullHtmlArticle: text,
  headerText: text,
  isArticleFree: boolean,
  lastname: text,
  mainImageLink: text,
  previewArticleText: text,
  publicationDate: integer,
  saleId: integer,
  title: text,
});
export interface ArticlesalecardJvqArticleView extends ValueOf<typeof ArticlesalecardJvqArticleView> {}

/**
 * All its fields are in the card as well, which adds headerText and text.
 */
export const ArticlesalecardJvqArticleThumbnail = model('ArticlesalecardJvqArticleThumbnail', {
  articleId: integer,
  isArticleFree: boolean,
  slug: text,
  title: text,
});
export interface ArticlesalecardJvqArticleThumbnail
  extends ValueOf<typeof ArticlesalecardJvqArticleThumbnail> {}

/**
 * The key text and the imported type text do not clash: one is a property name, the other a value.
 */
export const ArticlesalecardJvqArticleCard = model('ArticlesalecardJvqArticleCard', {
  articleId: integer,
  headerText: text,
  isArticleFree: boolean,
  slug: text,
  text: text,
  title: text,
});
export interface ArticlesalecardJvqArticleCard extends ValueOf<typeof ArticlesalecardJvqArticleCard> {}

export const ArticlesalecardArticleSaleCard = model('ArticlesalecardArticleSaleCard', {
  article: ArticlesalecardJvqArticleCard,
  saleCard: DozSaleCard,
});
export interface ArticlesalecardArticleSaleCard extends ValueOf<typeof ArticlesalecardArticleSaleCard> {}

/**
 * The sale card stands beside the article, not inside it, and the thumbnails have none.
 */
export const GetFeaturedArticleResponse = model('GetFeaturedArticleResponse', {
  article: ArticlesalecardJvqArticleView,
  articleThumbnails: list(ArticlesalecardJvqArticleThumbnail),
  saleCard: DozSaleCard,
});
export interface GetFeaturedArticleResponse extends ValueOf<typeof GetFeaturedArticleResponse> {}

export const GetFeaturedSaleArticlesResponse = model('GetFeaturedSaleArticlesResponse', {
  articleSaleCards: list(ArticlesalecardArticleSaleCard),
});
export interface GetFeaturedSaleArticlesResponse extends ValueOf<typeof GetFeaturedSaleArticlesResponse> {}
