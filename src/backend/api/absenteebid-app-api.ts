/*
 * Declares the calls for absentee bids and live autobids. mainApi makes a class of the table, with
 * a method for each entry; an entry gives method and path, the arguments, and the model of the
 * answer.
 */
import { mainApi } from '../backends';
import { call } from '../operations';
import {
  AddAutobidLiveRequest,
  AddAutobidLiveResponse,
  DeleteAutobidLiveRequest,
  DeleteAutobidLiveResponse,
  EditAutobidLiveRequest,
  EditAutobidLiveResponse,
  ListAbsenteeBidsResponse,
} from './order';

/**
 * Adding posts to the plural "autobids-live", while editing and deleting use the singular.
 */
export const AbsenteebidAppApi = mainApi({
  dozVeskoAbsenteeBidsGet: call('GET /dozVesko/absentee-bids', {}, ListAbsenteeBidsResponse),
  dozVeskoAutobidLivePut: call(
    'PUT /dozVesko/autobid-live',
    { body: EditAutobidLiveRequest },
    EditAutobidLiveResponse,
  ),
  dozVeskoAutobidsLivePost: call(
    'POST /dozVesko/autobids-live',
    { body: AddAutobidLiveRequest },
    AddAutobidLiveResponse,
  ),
  dozVeskoAutobidLiveDelete: call(
    'DELETE /dozVesko/autobid-live',
    { body: DeleteAutobidLiveRequest },
    DeleteAutobidLiveResponse,
  ),
});
export type AbsenteebidAppApi = InstanceType<typeof AbsenteebidAppApi>;
