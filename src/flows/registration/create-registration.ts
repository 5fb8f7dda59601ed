/*
 * Sends a registration and then trusts the list of registrations rather than the answer. A refusal
 * ends it at once, while another HTTP failure leaves open whether the house took the request, so
 * the list is read anew until the sale turns up in it.
 */
import { CreateRegistrationRequest, type RegistrationInfo } from '#backend/api/registration';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import type { SaleContext } from '#domain/sale-context';
import { HttpFailure, isRefusal } from '#platform/http';
import { attributionSdkNotifierProvider } from '#services/attribution';
import type { Access } from '#state/provider';
import { readAnew, readUntil } from '#state/read-until';
import { registrationsProvider } from '#stores/bidding/registrations';

/** Registers the user for a sale. Asked twice, the house registers them once. */
export async function createRegistration(ref: Access, { id, type }: SaleContext): Promise<RegistrationInfo> {
  const api = await ref.read(authenticatedApisProvider).registrationApi;
  try {
    const { statusCode } = await api.createRegistration({ id, body: CreateRegistrationRequest.build({}) });
    // Thrown inside the try, but it is no HttpFailure, so the catch passes it on and the list is
    // not asked.
    if (statusCode !== 200) throw new Error(`The house answered a registration with ${statusCode}`);
  } catch (error) {
    // Of an answer that was lost the list tells what came.
    if (isRefusal(error) || !(error instanceof HttpFailure)) throw error;
  }
  const find = (all: readonly RegistrationInfo[]) => all.find(({ saleId }) => saleId === id);
  const registration = find(
    await readUntil(
      () => readAnew(ref, registrationsProvider),
      (all) => find(all) !== undefined,
    ),
  );
  // Reached when the reading ends with a list that still lacks the sale.
  if (!registration) throw new Error('The house does not know of the registration');
  const isValidated = registration.status?.name === 'VALID';
  ref.read(attributionSdkNotifierProvider).logSaleRegistration({ id, isValidated, type });
  return registration;
}
