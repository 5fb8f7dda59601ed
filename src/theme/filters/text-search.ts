/** Whether every word of the query occurs in the text, in any order and any case. */
export function searchText(text: string, query: string): boolean {
  const sought = text.trim().toLowerCase();
  return query
    .trim()
    .toLowerCase()
    .split(' ')
    .every((piece) => sought.includes(piece));
}
