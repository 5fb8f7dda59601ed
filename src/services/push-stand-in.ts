/**
 * The house's stand-in sends pushes without an account at a push service. They go through the same worker as
 * the real ones.
 */
export async function pushToken(address: string, worker: ServiceWorkerRegistration): Promise<string> {
  const answer = await fetch(`${address}/device`);
  if (!answer.ok) throw new Error(`The stand-in gave no push token: ${answer.status}`);
  const { token } = (await answer.json()) as { token: string };
  const messages = new EventSource(`${address}/push?${new URLSearchParams({ token })}`);
  messages.onmessage = ({ data }) => worker.active?.postMessage(JSON.parse(data));
  return token;
}
