/*
 * Describes the messages for bids left in advance on a lot: live autobids, online autobids and
 * simple absentee bids. Each model is a runtime value, and the interface or type of the same name
 * is derived from it through ValueOf, so a field is added or removed in the model alone. Small
 * records such as AutobidLive are built first and then nested in replies. The models are evaluated
 * from top to bottom as the module loads, so a nested model has to stand above the one that uses
 * it.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { integer, list, map } from '#values/type';

export const AutobidLive = model('AutobidLive', {
  amount: integer,
  id: integer,
  lotId: integer,
});
/**
 * The value and the interface can share a name because TypeScript keeps values and types apart.
 * Importing AutobidLive brings in both.
 */
export interface AutobidLive extends ValueOf<typeof AutobidLive> {}

export const AddAutobidLiveRequest = model('AddAutobidLiveRequest', {
  amount: integer,
  lotId: integer,
});
export interface AddAutobidLiveRequest extends ValueOf<typeof AddAutobidLiveRequest> {}

/**
 * Nests the autobid whole, so its id reaches the caller here; the request had only amount and
 * lotId. remainingLimit sits beside the autobid, not inside it.
 */
export const AddAutobidLiveResponse = model('AddAutobidLiveResponse', {
  autobid: AutobidLive,
  remainingLimit: integer,
});
export interface AddAutobidLiveResponse extends ValueOf<typeof AddAutobidLiveResponse> {}

export const EditAutobidLiveRequest = model('EditAutobidLiveRequest', {
  amount: integer,
  lotId: integer,
});
export interface EditAutobidLiveRequest extends ValueOf<typeof EditAutobidLiveRequest> {}

export const EditAutobidLiveResponse = model('EditAutobidLiveResponse', {
  autobid: AutobidLive,
  remainingLimit: integer,
});
export interface EditAutobidLiveResponse extends ValueOf<typeof EditAutobidLiveResponse> {}

/**
 * An autobid is deleted by lotId, not by its own id, and DeleteAutobidLiveResponse has no autobid
 * in it, just the limit.
 */
export const DeleteAutobidLiveRequest = model('DeleteAutobidLiveRequest', {
  lotId: integer,
});
export interface DeleteAutobidLiveRequest extends ValueOf<typeof DeleteAutobidLiveRequest> {}

export const DeleteAutobidLiveResponse = model('DeleteAutobidLiveResponse', {
  remainingLimit: integer,
});
export interface DeleteAutobidLiveResponse extends ValueOf<typeof DeleteAutobidLiveResponse> {}

export const DozAutobidOnline = model('DozAutobidOnline', {
  amount: integer,
  id: integer,
  lotId: integer,
});
export interface DozAutobidOnline extends ValueOf<typeof DozAutobidOnline> {}

export const DozSimpleAbsenteeBidStatusEnum = enumeration('DozSimpleAbsenteeBidStatusEnum', [
  'PENDING',
  'ACCEPTED',
  'REFUSED',
]);
export type DozSimpleAbsenteeBidStatusEnum = ValueOf<typeof DozSimpleAbsenteeBidStatusEnum>;

export const DozSimpleAbsenteeBid = model('DozSimpleAbsenteeBid', {
  amount: integer,
  id: integer,
  lotId: integer,
  status: DozSimpleAbsenteeBidStatusEnum,
});
export interface DozSimpleAbsenteeBid extends ValueOf<typeof DozSimpleAbsenteeBid> {}

/**
 * The three kinds stay in separate lists. Only simple absentee bids carry a status, so code that
 * merges the lists has to handle entries without one.
 */
export const ListAbsenteeBidsResponse = model('ListAbsenteeBidsResponse', {
  autobidsLive: list(AutobidLive),
  autobidsOnline: list(DozAutobidOnline),
  simpleAbsenteeBids: list(DozSimpleAbsenteeBid),
});
export interface ListAbsenteeBidsResponse extends ValueOf<typeof ListAbsenteeBidsResponse> {}

export const AddSimpleAbsenteeBidRequest = model('AddSimpleAbsenteeBidRequest', {
  amount: integer,
  lotId: integer,
});
export interface AddSimpleAbsenteeBidRequest extends ValueOf<typeof AddSimpleAbsenteeBidRequest> {}

export const AddSimpleAbsenteeBidResponse = model('AddSimpleAbsenteeBidResponse', {
  absenteeBid: DozSimpleAbsenteeBid,
});
export interface AddSimpleAbsenteeBidResponse extends ValueOf<typeof AddSimpleAbsenteeBidResponse> {}

export const EditLiveAutobidResponse = model('EditLiveAutobidResponse', {
  amount: integer,
  id: integer,
  lotId: integer,
  montantMax: integer,
  userId: integer,
});
export interface EditLiveAutobidResponse extends ValueOf<typeof EditLiveAutobidResponse> {}

export const DeleteLiveAutobid = model('DeleteLiveAutobid', {
  id: integer,
  montantMax: integer,
});
export interface DeleteLiveAutobid extends ValueOf<typeof DeleteLiveAutobid> {}

export const SimpleAutobid = model('SimpleAutobid', {
  amount: integer,
  id: integer,
  lotId: integer,
  userId: integer,
});
export interface SimpleAutobid extends ValueOf<typeof SimpleAutobid> {}

/**
 * byLot holds plain integers, so amount and userId can be read only from the SimpleAutobid entries
 * in byId.
 */
export const GetSaleLiveAutobidsResponse = model('GetSaleLiveAutobidsResponse', {
  byId: map(SimpleAutobid),
  byLot: map(integer),
});
export interface GetSaleLiveAutobidsResponse extends ValueOf<typeof GetSaleLiveAutobidsResponse> {}

export const ListAutobidsLiveIdsResponse = model('ListAutobidsLiveIdsResponse', {
  lots: list(integer),
});
export interface ListAutobidsLiveIdsResponse extends ValueOf<typeof ListAutobidsLiveIdsResponse> {}
