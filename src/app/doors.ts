import { doorsProvider } from '#domain/doors';
import { override } from '#state/provider';

/** What lies behind each door. Load it when it is opened: `import('#flows/…')`. */
export const doors = override(doorsProvider, () => ({}));
