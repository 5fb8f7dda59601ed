interface Shell {
  CapacitorWebFetch?: typeof fetch;
  CapacitorWebXMLHttpRequest?: { fullObject: typeof XMLHttpRequest };
}

/** For pages in a frame of the app: a phone's own client answers only the app itself. */
export function requestAsBrowser() {
  const { CapacitorWebFetch: fetch, CapacitorWebXMLHttpRequest: request } = window as Shell;
  if (fetch) window.fetch = fetch;
  if (request) window.XMLHttpRequest = request.fullObject;
}
