/*
 * Binds listing and creating registrations to the main backend; mainApi returns a class, so calls
 * go through an instance.
 */
import { integer, json } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { CreateRegistrationRequest, ListRegistrationsInfosResponse } from './registration';

/**
 * The {id} in the path is matched by the id entry, so the two names must change together. The
 * creation reply is plain json, with no model to describe it.
 */
export const RegistrationAppApi = mainApi({
  listRegistrationsInfos: call('GET /dozVesko/registrations', {}, ListRegistrationsInfosResponse),
  createRegistration: call(
    'POST /dozVesko/registrations/{id}',
    { id: integer, body: CreateRegistrationRequest },
    json,
  ),
});
export type RegistrationAppApi = InstanceType<typeof RegistrationAppApi>;
