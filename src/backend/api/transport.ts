import { model, type ValueOf } from '#values/model';
import { text } from '#values/type';

export const MorraskServicesTarnwickDozVeskoEntityTransporterTransporter = model(
  'MorraskServicesTarnwickDozVeskoEntityTransporterTransporter',
  {
    city: text,
    country: text,
    description: text,
    email: text,
    name: text,
    phone: text,
    streetName: text,
    streetNumber: text,
    zipcode: text,
  },
);
export interface MorraskServicesTarnwickDozVeskoEntityTransporterTransporter
  extends ValueOf<typeof MorraskServicesTarnwickDozVeskoEntityTransporterTransporter> {}
