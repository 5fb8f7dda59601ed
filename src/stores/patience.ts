/** How soon the house is asked again, in milliseconds: its lists can lag behind what it has done. */
export const patience = 2000;
