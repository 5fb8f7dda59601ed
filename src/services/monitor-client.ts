// Only what the app uses of the package, so that the rest stays out of the bundle.
export { addBreadcrumb, captureException, flush, init, setUser } from '@sentry/browser';
