import { characterEntitiesLegacy } from 'character-entities-legacy';
import { decodeNamedCharacterReference } from 'decode-named-character-reference';

const lineBreaks = /<\s*br\s*(?:\/\s*)?>/gi;
// A "<" that starts no tag is text: "H. < 10 cm, L. > 5 cm".
const tags = /<[a-z/!][^>]*>/gi;
const references = new RegExp(
  `&(?:#x([0-9a-f]+);?|#([0-9]+);?|([a-z][a-z0-9]*);|(${[...characterEntitiesLegacy]
    .sort((a, b) => b.length - a.length)
    .join('|')}))`,
  'gi',
);

// Old texts number these characters as Windows does instead of as Unicode does.
const windows = '€\x81‚ƒ„…†‡ˆ‰Š‹Œ\x8dŽ\x8f\x90‘’“”•–—˜™š›œ\x9džŸ';

function decodeNumber(code: number): string {
  if (code >= 0x80 && code < 0xa0) return windows[code - 0x80]!;
  const valid = code > 0 && code <= 0x10ffff && !(code >= 0xd800 && code < 0xe000);
  return valid ? String.fromCodePoint(code) : '\ufffd';
}

export function decodeReferences(text: string): string {
  return text.replace(references, (match, hex?: string, number?: string, name?: string, legacy?: string) => {
    if (hex) return decodeNumber(Number.parseInt(hex, 16));
    if (number) return decodeNumber(Number(number));
    return decodeNamedCharacterReference((name ?? legacy)!) || match;
  });
}

/** Plain text of a text that may hold HTML: line breaks kept, references decoded, tags dropped. */
export function cleanHtmlTags(text: string): string {
  if (!text.includes('<') && !text.includes('&')) return text;
  const decoded = decodeReferences(text.replace(lineBreaks, '\n'));
  // Behind the last ">" no tag ends: looking for its end from every "<" there would take seconds.
  const end = decoded.lastIndexOf('>') + 1;
  return decoded.slice(0, end).replace(tags, '') + decoded.slice(end);
}
