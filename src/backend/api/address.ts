/*
 * Describes a postal address; the country is a number, and hotel a mere flag.
 */
import { model, type ValueOf } from '#values/model';
import { boolean, integer, text } from '#values/type';

export const Address = model('Address', {
  address: text,
  city: text,
  country: integer,
  hotel: boolean,
  id: integer,
  name: text,
  zipCode: text,
});
export interface Address extends ValueOf<typeof Address> {}
