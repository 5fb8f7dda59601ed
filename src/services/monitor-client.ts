import { breadcrumbsIntegration, getIsolationScope, init, type User } from '@sentry/browser';

// Only what the app uses of the package, so that the rest stays out of the bundle.
export { addBreadcrumb, captureException } from '@sentry/browser';

/** The app reports its uncaught errors itself; caught here too, they would bypass the filter for network noise. */
const ownHandlers = ['GlobalHandlers', 'BrowserApiErrors'];

export function connect(dsn: string, environment: string) {
  init({
    dsn,
    environment,
    // Whose reports they are is told on purpose; an address that holds an e-mail address tells it by the way.
    dataCollection: { urlQueryParams: { deny: ['email'] } },
    // The app leaves its own traces of requests.
    integrations: (defaults) => [
      ...defaults.filter(({ name }) => !ownHandlers.includes(name)),
      breadcrumbsIntegration({ fetch: false }),
    ],
  });
}

/** What one user did is no part of the next one's reports. */
export function setUser(user: User | null) {
  const scope = getIsolationScope();
  const former = scope.getUser()?.id;
  if (former !== undefined && former !== user?.id) scope.clearBreadcrumbs();
  scope.setUser(user);
}
