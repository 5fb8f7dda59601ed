import { keyboardSigns } from '#platform/signs';

/** Without case and accents, which nobody types to find something. */
const plain = (text: string) =>
  keyboardSigns(text).normalize('NFD').replace(/\p{M}/gu, '').trim().toLowerCase();

/** Whether every word of the query occurs in the text, in any order. */
export function searchText(text: string, query: string): boolean {
  const sought = plain(text);
  return plain(query)
    .split(' ')
    .every((piece) => sought.includes(piece));
}
