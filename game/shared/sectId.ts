/** The sects by their numbers, as records have them under `group`. Without a sect it is 0. */
export enum SectId {
  shaolin = 1,
  wudang,
  emei,
  beggars,
  kunlun,
  tangmen,
}
