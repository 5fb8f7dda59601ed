/** What `npm start` tells a newcomer. */
export function introduction(address: string): string {
  return `\nThe app runs at ${address}\n`;
}
