import { breadcrumbsIntegration, init as initClient } from '@sentry/browser';

// Only what the app uses of the package, so that the rest stays out of the bundle.
export { addBreadcrumb, captureException, flush, setUser } from '@sentry/browser';

/** The clients of the back ends leave their own traces of every exchange. */
export function init(options: { dsn: string; environment: string }) {
  initClient({ ...options, integrations: [breadcrumbsIntegration({ fetch: false, xhr: false })] });
}
