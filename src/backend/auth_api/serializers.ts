/*
 * Sets up the authentication back end's registry, with strict enums off.
 */
import type { Registry } from '#values/registry';

export const standardSerializers: Registry = { strictEnums: false };
