/**
 * How a player looks, as numbers: the sex, then the chosen one of each part of the face; 0 for none. Members are found by
 * their numbers, too.
 */
export enum AvatarPart {
  gender = 0,
  eye = 1,
  hair = 2,
  mouth = 3,
  nose = 4,
  face = 5,
  decorate = 6,
  beard = 7,
  eyebrow = 8,
  clothing = 9,
  options = 10,
  head = 11,
  fazhen = 12,
  uid = 13,
  title = 14,
  clothHair = 100,
}

export enum Gender {
  male = 1,
  female = 2,
}

export type AvatarSkin = number[]

/** Of whoever has not chosen yet, and of people whom nobody knows. */
export const plainFaces: Readonly<Record<Gender, Readonly<AvatarSkin>>> = {
  [Gender.male]: [1, 1, 1, 1, 1, 1, 0, 0, 1],
  [Gender.female]: [2, 1, 1, 1, 1, 1, 0, 0, 1],
}

const facePartNames = ['eye', 'hair', 'mouth', 'nose', 'face', 'decorate', 'beard', 'eyebrow'] as const
export type FacePart = (typeof facePartNames)[number]

const from = (first: number, last: number): number[] =>
  Array.from({ length: last - first + 1 }, (_, at) => first + at)

const shared = {
  eye: from(1, 9),
  mouth: from(1, 7),
  nose: from(1, 6),
  face: from(1, 5),
  decorate: from(0, 7),
  eyebrow: from(1, 6),
}

/** What players can choose from. */
export const FacePartRanges: Record<keyof typeof Gender, Record<FacePart, number[]>> = {
  female: { ...shared, hair: from(1, 11), beard: from(0, 4) },
  male: { ...shared, hair: from(1, 12), beard: from(0, 5) },
}

/** The hair of monks, which none of them may change. */
export const SHAVEN = 11
/** The price in ingots of another face without a mask for it. */
export const FACE_COST = 988

/** Women grow no beard, though they may put one on. */
export function randomSkin(sex?: Gender, random = Math.random): AvatarSkin {
  const pick = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)]!
  const gender = sex ?? pick([Gender.male, Gender.female])
  const isMale = gender === Gender.male
  const skin = new Array<number>(isMale ? 10 : 9).fill(1)
  skin[AvatarPart.gender] = gender
  const ranges = FacePartRanges[isMale ? 'male' : 'female']
  for (const name of facePartNames) skin[AvatarPart[name]] = pick(ranges[name])
  if (!isMale) skin[AvatarPart.beard] = 0
  return skin
}

const sizes: Partial<Record<AvatarPart, [w: number, h: number]>> = {
  [AvatarPart.eye]: [152, 82],
  [AvatarPart.hair]: [488, 604],
  [AvatarPart.mouth]: [86, 64],
  [AvatarPart.nose]: [82, 104],
  [AvatarPart.face]: [174, 232],
  [AvatarPart.decorate]: [280, 358],
  [AvatarPart.beard]: [206, 316],
  [AvatarPart.eyebrow]: [164, 182],
}

/** How large a part's picture is; nothing for what is no part of a face. */
export function getPartSize(
  _gender: Gender,
  part: AvatarPart,
  hairBack = false,
): { w: number; h: number } | undefined {
  const [w, h] = (hairBack && part === AvatarPart.hair ? [540, 782] : sizes[part]) ?? []
  return w && h ? { w, h } : undefined
}
