/** Chapters of the new player's guide, as bits of the record's `guide`. */
export enum GuideBit {
  video = 1,
  name = 2,
  fight2 = 4,
  collect = 8,
  wuxueGet = 16,
  wuxueQianghua = 32,
  wuxueQianghua1 = 64,
  fight1 = 128,
  chouka = 256,
  armSkin1 = 512,
  armSkin2 = 1024,
}

export const everyGuide = 2 * GuideBit.armSkin2 - 1
