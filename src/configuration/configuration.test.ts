/*
 * Checks the configuration record, its life in a container before and after the start, and how the
 * languages of the device shape it. Settings are passed in by hand, so nothing depends on the
 * environment of the build.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { deviceLanguage, speak } from '#platform/languages';
import { Container, override } from '#state/provider';
import {
  Configuration,
  configurationProvider,
  configurationSlot,
  getApiLang,
  shortApiLangProvider,
  userAgentProvider,
  versionLabelProvider,
} from './configuration';
import { settingsFrom } from './settings';

afterEach(() => vi.unstubAllGlobals());

/**
 * The API origin ends in a slash, yet the addresses expected below have just one there.
 */
const settings = settingsFrom({
  VITE_API_ORIGIN: 'https://api.example/',
  VITE_BIDDING_ORIGIN: 'https://bids.example',
  VITE_AUTHORIZATION_API_KEY: 'a secret',
  VITE_APPSFLYER_DEV_KEY: 'another secret',
});

test('the record holds the settings, compares by value and keeps its secrets', () => {
  const configuration = Configuration.briselLive('412', '3.2.0', settings);
  expect(configuration).toMatchObject({
    apiBaseUrl: 'https://api.example/brisel-zqw/tarnwick',
    wsApiBaseUrl: 'wss://bids.example/brisel/ws',
    environment: 'Environment.prod',
  });
  expect(configuration.equals(Configuration.briselLive('412', '3.2.0', settings))).toBe(true);
  expect(configuration.equals(Configuration.briselLive('413', '3.2.0', settings))).toBe(false);
  expect(String(configuration)).toMatch(/^Configuration\(flavor: Flavor.briselLive, .*port: 443\)/);
  // Both made-up keys end in "secret" and neither is the last field, so one printed unmasked would
  // be followed by a comma.
  expect(String(configuration)).not.toContain('secret,');
  // The second brand gets no AppsFlyer key, though the settings hold one.
  const other = Configuration.corvaletLiveDev('1', '1', settings);
  expect([other.apiBaseUrl, other.appsFlyerDevKey]).toEqual([
    'https://api.example/brisel/tarnwick',
    undefined,
  ]);
});

test('nothing can be read before the app has started', () => {
  const early = new Container();
  expect(() => early.read(versionLabelProvider)).toThrow('Application not initialized');
  // The same container that has just thrown can be read once the slot is filled.
  early.element(configurationSlot).set(Configuration.briselLive('412', '3.2.0', settings));
  expect(early.read(versionLabelProvider)).toBe('3.2.0+412 (B)');
  const other = new Container([
    override(configurationSlot, () => Configuration.corvaletLiveDev('1', '3', settings)),
  ]);
  expect(other.read(configurationProvider).flavor).toBe('Flavor.corvaletLive');
});

// The locale is the first one preferred, whether or not the app speaks it. The language is the
// first in the list that the app speaks, else English: "pt-BR" is passed over for "it-IT".
test.each([
  [['de-CH', 'fr'], 'de_CH', 'de'],
  [['pt-BR', 'it-IT'], 'pt_BR', 'it'],
  [['pt-BR'], 'pt_BR', 'en'],
])('a device that prefers %s', async (languages, apiLang, language) => {
  // Has to come before the configuration is built, as the locale is taken at that moment.
  vi.stubGlobal('navigator', { languages, userAgent: 'Mozilla/5.0 (Linux; Android 14; Phone)' });
  expect(Configuration.briselLive('1', '1', settings).apiLang).toBe(apiLang);
  speak(deviceLanguage());
  const container = new Container();
  expect(container.read(shortApiLangProvider)).toBe(language);
  expect(await container.read(userAgentProvider.future)).toMatch(/^VantorelApp\/[\d.]+ \(Android 14;\)$/);
});

test('languages are told apart by their exact codes', () => {
  // "EN" isn't in the list either; it becomes "en" by the same fallback as "pt".
  expect(['fr', 'EN', 'pt'].map(getApiLang)).toEqual(['fr', 'en', 'en']);
});
