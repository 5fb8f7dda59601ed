/*
 * Tests the HTTP client together with ErrorMonitoringInterceptor against a real server on the
 * local machine, so that statuses and broken connections come from actual exchanges.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, test, vi } from 'vitest';
import { ErrorMonitoringService } from '#services/monitoring';
import { createHttpClientCustomTimeout, ErrorMonitoringInterceptor } from './http-client';

test('every exchange leaves a trace, every failure is handed to the monitor and on', async () => {
  const server = createServer((request, response) => {
    // Closing the socket without an answer makes a failure that has no response, the case for
    // which the trace says "NA".
    if (request.url === '/lost') request.socket.destroy();
    else response.writeHead(request.url === '/gone?a=1' ? 404 : 204).end();
  });
  // Port 0 lets the system choose a free port, which is why the address is read only afterwards.
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const baseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const monitoring = new ErrorMonitoringService();
  // The spies record the calls and still run the real methods.
  const trace = vi.spyOn(monitoring, 'addBreadcrumb');
  const report = vi.spyOn(monitoring, 'captureException');
  const client = createHttpClientCustomTimeout({ baseUrl, userAgent: 'app', accessToken: '' });
  // The list is compared as a whole, so it also shows that no Authorization-Api header is set
  // without a key.
  expect([...client.headers]).toEqual([
    ['User-Agent', 'app'],
    ['Authorization', 'Bearer '],
  ]);
  client.interceptors.push(new ErrorMonitoringInterceptor(monitoring));

  await client.request({ method: 'POST', path: '/here' });
  const gone = client.request({ method: 'GET', path: '/gone', query: new Map([['a', 1]]) });
  await expect(gone).rejects.toMatchObject({ kind: 'badResponse' });
  await expect(client.request({ method: 'GET', path: '/lost' })).rejects.toMatchObject({
    kind: 'connectionError',
  });

  expect(trace.mock.calls.map(([{ data }]) => data)).toEqual([
    { url: `${baseUrl}/here`, method: 'POST', status_code: 204 },
    { url: `${baseUrl}/gone?a=1`, method: 'GET', status_code: 404 },
    { url: `${baseUrl}/lost`, method: 'GET', status_code: 'NA' },
  ]);
  // The 404 and the broken connection are reported; the 204 only leaves a trace.
  expect(report).toHaveBeenCalledTimes(2);
  server.close();
});
