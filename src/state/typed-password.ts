/** What counts of a typed password: keyboards and copying add spaces around it that nobody sees. */
export const passwordIn = (text: string) => text.trim();
