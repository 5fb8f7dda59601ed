/*
 * Describes an answer holding a single boolean, as a runtime model plus the type derived from it.
 */
import { model, type ValueOf } from '#values/model';
import { boolean } from '#values/type';

export const CheckForAppUpgradeResponse = model('CheckForAppUpgradeResponse', {
  shouldUpgrade: boolean,
});
export interface CheckForAppUpgradeResponse extends ValueOf<typeof CheckForAppUpgradeResponse> {}
