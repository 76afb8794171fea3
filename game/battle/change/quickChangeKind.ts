/** What the player can change in the middle of a fight. */
export enum QuickChangeKind {
  ARM,
  FASHION,
  WUXUE,
  TOKEN,
}
