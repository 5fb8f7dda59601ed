/*
 * Sends reports to a small local server and compares what arrives with what was captured, logged
 * or held back. The steps form one story and their order matters, because the monitor's client is
 * shared by the whole module: first no settings, then waiting for the first screen, then a user
 * who leaves.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, it } from 'vitest';
import { firstScreenDrawn } from '#platform/first-screen';
import { HttpFailure, HttpRequest } from '#platform/http';
import { Logger } from '#platform/log';
import { configureLogging, ErrorMonitoringService } from './monitoring';

interface Report {
  exception?: { values: { type?: string; value: string }[] };
  message?: string;
  environment: string;
  user?: { id?: string; email?: string };
  breadcrumbs?: { category: string }[];
}

it('reports what went wrong once the first screen is drawn, and keeps network noise to itself', async () => {
  const reports: Report[] = [];
  const server = createServer((request, response) => {
    let body = '';
    request.on('data', (part) => {
      body += part;
    });
    request.on('end', () => {
      // The body is an envelope of lines: its own header, the header of an item, then the item.
      // Items other than events are answered but not collected.
      const [, header, event] = body.split('\n');
      if (JSON.parse(header!).type === 'event') reports.push(JSON.parse(event!));
      response.end('{}');
    });
  });
  // Port 0 lets the system pick a free one, which the address below then needs.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;

  const monitoring = new ErrorMonitoringService();
  expect(await monitoring.captureException(new Error('before any settings'))).toBeUndefined();

  monitoring.init(`http://${'a'.repeat(32)}@127.0.0.1:${port}/42`);
  configureLogging();
  monitoring.addBreadcrumb({ category: 'http' });
  monitoring.setUserInfoScope('7', undefined);
  // Not awaited yet: the promise settles only after firstScreenDrawn, so waiting here would never
  // end.
  const early = monitoring.captureException(new Error('early'));
  firstScreenDrawn();
  expect(await early).toMatch(/^[0-9a-f]{32}$/);

  // The change from user 7 to nobody also clears the breadcrumbs, so the next report holds neither
  // the id nor the `http` note.
  monitoring.setUserInfoScope(undefined, undefined);
  const request = new HttpRequest('GET', '/', {}, undefined);
  expect(await monitoring.captureException(new HttpFailure('badResponse', { request }))).toBeUndefined();
  expect(await monitoring.captureException(new TypeError('Failed to fetch'))).toBeUndefined();
  const logger = new Logger('test');
  // A warning lies below the levels that configureLogging reports; the shout after it is sent.
  logger.warning('not worth a report', new Error('warning'));
  logger.shout('worth one', new Error('shouted'));
  // It has the name but is no instance of HttpFailure, so it doesn't count as network noise.
  await monitoring.captureException(
    Object.assign(new Error('odd'), { name: 'HttpFailure', kind: 'unknown' }),
  );
  await monitoring.captureException();

  // An id can be there before its report has reached the server, hence the polling.
  await expect.poll(() => reports.length).toBe(4);
  expect(reports.map((report) => report.exception?.values[0]?.value ?? report.message)).toEqual([
    'early',
    'shouted',
    'odd',
    expect.any(String),
  ]);
  expect(reports[0]).toMatchObject({ environment: 'prod', user: { id: '7' } });
  expect(reports[0]!.breadcrumbs!.map((one) => one.category)).toContain('http');
  expect(reports[1]!.user?.id).toBeUndefined();
  expect(reports[1]!.breadcrumbs!.map((one) => one.category)).not.toContain('http');
  server.close();
});
