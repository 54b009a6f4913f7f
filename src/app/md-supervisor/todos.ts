/** How the tables of the indicators name all sellers together. */
export const TODOS = -1;
