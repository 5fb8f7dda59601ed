/*
 * Pins down how text with HTML becomes plain text, that hostile-looking lengths stay fast, and how
 * spacing levels turn into dp.
 */
import { expect, test } from 'vitest';
import { SpacingLevel } from '../spacing';
import { cleanHtmlTags } from './clean-html';

// References are decoded before tags are dropped, so the escaped `&lt;i&gt;` disappears like a
// real tag. In "H. < 10 cm, L. > 5 cm" the "<" is followed by a space, so it starts no tag and
// stays. `&#146;` is read by its Windows number and gives a curly apostrophe, and an unknown name
// is left as written.
test.each([
  ['Öl<br>auf <BR /> Holz', 'Öl\nauf \n Holz'],
  ['Krug &amp; <b>Schale</b>', 'Krug & Schale'],
  ['H. &lt; 10 cm, L. &gt; 5 cm', 'H. < 10 cm, L. > 5 cm'],
  ['&lt;i&gt;gerahmt&lt;/i&gt;', 'gerahmt'],
  ['l&#8217;&eacute;cole, l&#x2019;an, d&#146;or', 'l’école, l’an, d’or'],
  ['R&B, AT&T, 10 &euro;, &copy 1999, &unknown;', 'R&B, AT&T, 10 €, © 1999, &unknown;'],
  ['a < b', 'a < b'],
])('%s is shown as text', (html, text) => expect(cleanHtmlTags(html)).toBe(text));

// None of these 50,000 openings is ever closed by a ">". A pattern that looked for the end from
// each of them would need time that grows with the square of the length, far beyond the 500 ms
// allowed.
test.each(['<a', '<br ', '< '])('a long text of "%s" takes no time', (piece) => {
  const start = performance.now();
  cleanHtmlTags(piece.repeat(50_000) + ' '.repeat(50_000));
  expect(performance.now() - start).toBeLessThan(500);
});

test('spacing levels', () => {
  // One level is 4 dp: the tablet value 4 gives 16, and 2.5 without a tablet value gives 10 on a
  // tablet as well.
  expect(new SpacingLevel(3, { tabletValue: 4 }).toDp('tablet')).toBe(16);
  expect(new SpacingLevel(2.5).toDp('tablet')).toBe(10);
  expect(() => new SpacingLevel(0.3)).toThrow('Spacing level must be a multiple of 0.5: 0.3');
  expect(() => new SpacingLevel(1, { tabletValue: -2 })).toThrow('Spacing level cannot be negative: 1.0');
});
