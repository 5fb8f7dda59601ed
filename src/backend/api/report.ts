/*
 * Describes a report on a lot as a lotId plus one reason from a closed list.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { integer } from '#values/type';

/**
 * The five AUTO_ members each repeat a reason that also exists without the prefix, such as
 * AUTO_NAZISM and NAZISM, so code that groups by subject has to match both.
 */
export const ReportReasonReason = enumeration('ReportReasonReason', [
  'NONE',
  'AMBIGUOUS_DESC',
  'INSUFFICIENT_DESC',
  'MISLEADING_DESC',
  'RESPONSIBILITY_DENIAL',
  'NAZISM',
  'HUMAN_REMAINS',
  'SLAVERY',
  'SEXUAL',
  'VIOLENCE',
  'DRUGS',
  'ILLEGAL',
  'COUNTERFEIT',
  'AUTHENTICITY_DOUBT',
  'UNAUTHORIZED_REPRODUCTION',
  'AUTO_NAZISM',
  'AUTO_HUMAN_REMAINS',
  'AUTO_AMBIGUOUS_DESC',
  'AUTO_VIOLENCE',
  'AUTO_SEXUAL',
]);
export type ReportReasonReason = ValueOf<typeof ReportReasonReason>;

export const ReportRequest = model('ReportRequest', {
  lotId: integer,
  reason: ReportReasonReason,
});
export interface ReportRequest extends ValueOf<typeof ReportRequest> {}
