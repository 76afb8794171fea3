export const audioPorts = {
  /** The player wants voices in Cantonese, where there are any. */
  isCantonese: (): boolean => false,
}
