/*
 * Collects the settings that fill placeholders such as `{mainSite}` in the texts. They are read
 * once at load, where `new URL` throws if `siteOrigin` isn't absolute.
 */
import { settingsFrom } from '#configuration/settings';

const settings = settingsFrom(import.meta.env);

/** Where the texts send the user. */
export const addresses = {
  mainSite: settings.siteOrigin,
  mainSiteName: new URL(settings.siteOrigin).hostname.replace(/^www\./, ''),
  secondSite: settings.secondSiteOrigin,
  onlineSaleSite: settings.onlineSalesOrigin,
  secondLiveSite: settings.secondLiveSalesOrigin,
  fileStorage: settings.fileStorageOrigin,
  supportEmail: settings.supportEmail,
  contactEmail: settings.contactEmail,
};
