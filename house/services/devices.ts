/*
 * Serves the routes under /_house for push, identity, captcha and monitoring, mostly by passing
 * calls on to the house. A push travels from Outbox.send through a listener to the stream whose
 * token is the letter's recipient. Only the installation id and the monitor's reports are kept
 * here, for as long as the service made by this one call lives.
 */
import { randomUUID } from 'node:crypto';
import type { House } from '../house';
import { Document, EventStream, Refusal, type Service } from '../wire/answers';
import { captchaScript, identityPage } from './pages';

/** What the app's development adapters use in place of other companies' services. */
export function devices(house: House): Service {
  // Shared by all token requests, while each of them gets a fresh token.
  const installationId = randomUUID();
  const reports: unknown[] = [];
  return {
    'GET /_house/device': () => ({ token: randomUUID(), installationId }),
    'DELETE /_house/device/{token}': (call) => {
      // The request names no user, so the token is removed from everybody.
      for (const { devices: tokens } of house.people.values()) tokens.delete(call.text('token'));
    },
    'GET /_house/push': ({ query }) => {
      // The callback returns what onLetter returns, the function that removes the listener, so the
      // stream is given the means to unsubscribe.
      const token = query.get('token');
      return new EventStream((send) =>
        house.outbox.onLetter(({ kind, to, title = 'Brisel', text, data = {} }) => {
          if (kind !== 'push' || to !== token) return;
          // Empty text makes a message with data alone.
          send({
            messageId: randomUUID(),
            data,
            notification: text ? { title, body: text } : undefined,
          });
        }),
      );
    },

    'GET /_house/identity': () => identityPage,
    'POST /_house/identity': ({ body }) => house.identity.decide(body.token, body.status),

    'GET /_house/captcha.js': () => captchaScript,
    'POST /_house/captcha/token': () => ({ token: house.captcha.issue() }),

    // The monitor's own package sends an envelope: one JSON a line.
    'POST /_house/monitor/api/{project}/envelope/': ({ body }) => {
      if (typeof body !== 'string') throw new Refusal(400, 'envelope.unreadable');
      // Blank lines go first, since JSON.parse throws on them. One unreadable line throws before
      // the push, so an envelope is kept whole or not at all.
      reports.push(
        body
          .split('\n')
          .filter(Boolean)
          .map((line) => JSON.parse(line)),
      );
      return {};
    },
    'GET /_house/monitor': () => new Document('application/json', JSON.stringify(reports, undefined, 2)),
  };
}
