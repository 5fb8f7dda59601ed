const saleDetails = /[\w/]+\/(sales|v)\/\d*/;
const lotDetails = /[\w/]+\/(lot|l)\/\d*/;
const exhibition = /[\w/]+\/(exhibition)\/\d*/;
const search = /[\w/]+\/(search)/;

/** Pages that need the whole screen. */
export const hideNavigationBar = (path: string) =>
  [saleDetails, lotDetails, exhibition].some((pattern) => pattern.test(path));

/** Pages that end above the on-screen keyboard; it covers the others. */
export const resizeBottomInset = (path: string) => hideNavigationBar(path) || search.test(path);
