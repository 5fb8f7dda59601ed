/**
 * The signs that a keyboard has. Phones and Macs write others into what people save, copy and have filled in, and no
 * rule for names and addresses knows those.
 */
export const keyboardSigns = (text: string) =>
  text
    .normalize('NFC')
    .replace(/[‘’ʼ]/g, "'")
    .replace(/\p{Pd}/gu, '-')
    .replace(/\s/g, ' ')
    .replaceAll('œ', 'oe')
    .replaceAll('Œ', 'OE');

/** The only ones that a search understands. */
export const straightQuotes = (text: string) => text.replace(/[„“”«»]/g, '"');
