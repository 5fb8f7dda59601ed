import { breadcrumbsIntegration, init } from '@sentry/browser';

// Only what the app uses of the package, so that the rest stays out of the bundle.
export { addBreadcrumb, captureException, setUser } from '@sentry/browser';

/** The app reports its uncaught errors itself; caught here too, they would bypass the filter for network noise. */
const ownHandlers = ['GlobalHandlers', 'BrowserApiErrors'];

export function connect(dsn: string, environment: string) {
  init({
    dsn,
    environment,
    // The app leaves its own traces of requests.
    integrations: (defaults) => [
      ...defaults.filter(({ name }) => !ownHandlers.includes(name)),
      breadcrumbsIntegration({ fetch: false }),
    ],
  });
}
