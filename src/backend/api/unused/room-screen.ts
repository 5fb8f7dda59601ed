/*
 * Describes the data for a sale room screen: one record with cp, sale and room details, plus lists
 * of lot photos and news items. Dates take different forms, since saleDate is a dateTime whereas a
 * news item has an integer date beside a text one, so they can't share one formatter unchanged.
 */
import { model, type ValueOf } from '#values/model';
import { dateTime, integer, list, number, text } from '#values/type';

export const EcranSalleActualite = model('EcranSalleActualite', {
  date: integer,
  dateTexte: text,
  description: text,
  id: integer,
  link: text,
  photo: text,
  resume: text,
  title: text,
});
export interface EcranSalleActualite extends ValueOf<typeof EcranSalleActualite> {}

export const GetEcranSalleDataResponse = model('GetEcranSalleDataResponse', {
  actus: list(EcranSalleActualite),
  cpId: integer,
  cpLogoPhoto: text,
  cpName: text,
  cpPhone: text,
  lotsPhotos: list(text),
  roomNum: text,
  saleCover: text,
  saleDate: dateTime,
  saleFees: number,
  saleId: integer,
  saleOriginalDescr: text,
  saleStatus: text,
  saleTitle: text,
  saleType: text,
});
export interface GetEcranSalleDataResponse extends ValueOf<typeof GetEcranSalleDataResponse> {}
