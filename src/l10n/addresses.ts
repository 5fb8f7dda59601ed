const settings: Record<string, string | undefined> = import.meta.env ?? {};

const mainSite = settings.VITE_MAIN_SITE ?? 'https://www.brisel.example';

/** Where the texts send the user: settings of the build. */
export const addresses = {
  mainSite,
  mainSiteName: new URL(mainSite).hostname.replace(/^www\./, ''),
  secondSite: settings.VITE_SECOND_SITE ?? 'https://www.corvalet.example',
  onlineSaleSite: settings.VITE_ONLINE_SALE_SITE ?? 'https://online.brisel.example',
  secondLiveSite: settings.VITE_SECOND_LIVE_SITE ?? 'https://live.corvalet.example',
  fileStorage: settings.VITE_FILE_STORAGE ?? 'https://files.brisel.example',
  supportEmail: settings.VITE_SUPPORT_EMAIL ?? 'support@brisel.example',
  contactEmail: settings.VITE_CONTACT_EMAIL ?? 'contact@brisel.example',
};
