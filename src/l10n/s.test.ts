import { expect, it } from 'vitest';
import { deviceLanguage } from '#platform/languages';
import { Container } from '#state/provider';
import { loadTexts, type S, sProvider } from './s';

const container = new Container();

async function speak(...preferred: string[]): Promise<S> {
  await loadTexts(preferred);
  return container.read(sProvider);
}

it('takes the first preferred language that the app speaks', () => {
  // Portuguese isn't spoken, so the second wish wins; script and country are ignored.
  expect(deviceLanguage(['pt-BR', 'zh-Hans-CN', 'de'])).toBe('zh');
  expect(deviceLanguage(['fr_CA'])).toBe('fr');
  expect(deviceLanguage(['iw', 'pt'])).toBe('en');
  expect(deviceLanguage([])).toBe('en');
});

it('puts the values in their places', async () => {
  const s = await speak('en');
  expect(s.signIn).toBe('Sign in');
  expect(s.exhibitionTimeAndPlace(5, '10:00', '18:00')).toBe(
    'On display in room 5 at Hôtel Brisel from 10:00 to 18:00.',
  );
  expect(s.deleteAccountFormLabel(12345)).toBe('12345');
  expect(s.registerHouseTermsPart2(25)).toContain('of 25.0%, ');
  expect(s.registerHouseTermsPart2(12.5)).toContain('of 12.5%, ');
  // Braces and `$&` inside a value come out untouched, because `insert` replaces in one pass and
  // through a function.
  expect(s.createAlertOn('{amount} $& {mainSite}')).toBe('Create an alert "{amount} $& {mainSite}"');
  // @ts-expect-error there is no such text
  expect(s.noSuchText).toBeUndefined();
  // @ts-expect-error two values are needed
  s.onlineErrorInterstep('10 €');
  // @ts-expect-error a number is needed
  expect(() => s.numberOfResults('3')).toThrow(TypeError);
});

it('gives 0 and 1 their own forms in every language that has them', async () => {
  const s = await speak('en');
  // Only 0 and 1 have forms of their own, so -1 takes the general one.
  expect([0, 1, 2, -1].map(s.numberOfResults)).toEqual(['0 results', '1 result', '2 results', '-1 results']);
  expect([0, 1, 3].map(s.numberOfAlertsInProgress)).toEqual(['No alert set', 'One alert', '3 set alerts']);
});

it('keeps an e-mail address from adding fields to the mail it opens', async () => {
  const s = await speak('en');
  expect(s.modifyMyAccountDetails('7', 'ada@example.org')).toMatch(/%207%20-%20ada@example\.org\.\)$/);
  expect(s.modifyMyAccountDetails('7', 'a&cc=x@y.org#)')).toMatch(/%20a%26cc%3Dx@y\.org%23%29\.\)$/);
});

it('drops a language that was overtaken while it loaded', async () => {
  // Both loads start before either is awaited. The second changes `wanted` to "it", so the French
  // texts are dropped whichever arrives first.
  const first = loadTexts(['fr']);
  const second = loadTexts(['it']);
  await Promise.all([second, first]);
  expect(container.read(sProvider).signIn).toBe('Accesso');
});
