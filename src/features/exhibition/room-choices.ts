type Rooms = ReadonlyMap<string, string>;

/**
 * One sale for each room to go to, in the rooms' order. Several sales can be on display in one; the one that is
 * shown stands for its own.
 */
export function roomChoices(
  exposSaleIdsByRoom: Rooms,
  currentSaleId: string,
): [saleId: string, room: string][] {
  const currentRoom = exposSaleIdsByRoom.get(currentSaleId);
  const choices: [string, string][] = [];
  for (const [saleId, room] of exposSaleIdsByRoom) {
    if (room === currentRoom && saleId !== currentSaleId) continue;
    if (room !== choices.at(-1)?.[1]) choices.push([saleId, room]);
  }
  return choices;
}
