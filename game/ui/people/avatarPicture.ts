import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import type { AvatarOptions } from '../../core/view/viewPorts'
import { FashionSex } from '../../shared/growth/kinds'
import type { FacePart, FaceParts } from './facePicture'

/** Places in a player's description: the sex, then the chosen part of each kind, 0 for none. */
const SEX = 0
const HAIR = 2
const PARTS = 8
/** Costumes of the hair are numbered from here on. */
const COSTUMES = 250_000
/** More robes than any sect has: whatever rank a server tells, looking for its robe ends soon. */
const MOST_ROBES = 20
/** Short and bound hair is seen in front only. */
const bound = { male: [1, 3, 4, 5, 8, 11, 12], female: [1, 2, 3, 4, 11] }

export type Sex = keyof typeof bound
type View = DisplayObject & { currentState?: string } & Record<string, any>

export const costume = (id: unknown) => (id ? getConfig('fashion_json', id as number) : null)

/**
 * Puts a player's head, or the whole bust, together from pictures. Views have an image for each part, or one that shows them
 * all.
 */
export function composePicture(
  description: unknown[],
  view: View,
  options: AvatarOptions = {},
  kind: 'head' | 'full' = 'head',
  small = true,
): void {
  const sex = description[SEX] === 1 ? 'male' : 'female'
  const [hair, face, clothes] = Array.isArray(options.fashion) ? options.fashion : []
  view.currentState = sex === 'male' ? 'man' : 'woman'
  const body = kind === 'head' ? bodyName(sex, clothes, options) : `${sex}_body_png`
  const pictureOf = pictures(sex, kind === 'head', small)
  const parts = partsWith(description, hair, face)
  const id = parts[HAIR]
  const shown: FaceParts = {
    f1: pictureOf(1, parts[1]),
    f2: pictureOf(HAIR, id),
    f3: pictureOf(3, parts[3]),
    f4: pictureOf(4, parts[4]),
    f5: pictureOf(5, parts[5]),
    f6: pictureOf(6, parts[6]),
    f7: pictureOf(7, parts[7]),
    f8: pictureOf(8, parts[8]),
    f2_1: id && !isBound(sex, id) ? pictureOf(HAIR, id, '_1') : '',
  }
  if (body) shown.body = body
  if (view.grp_role?.parts) view.grp_role.parts = shown
  else for (const part in shown) show(view[part], shown[part as FacePart]!)
}

function show(image: Image | undefined, source: string): void {
  if (!image) return
  image.visible = !!source
  if (source) image.source = source
}

/** Lists put many heads together at once, and mostly from the same parts: each name is made once. */
const names: Record<string, Map<number, string>> = {}

/** Small heads have pictures of their own where a part would stand out of the frame. */
function pictures(sex: Sex, isHead: boolean, small: boolean) {
  const nameOf = (part: number, id: number, behind: string) => {
    const name = `${sex}_${part}_${id}${behind}_png`
    if (!small) return name
    return isHead && resources.knows(`s_c_${name}`) ? `s_c_${name}` : `s_${name}`
  }
  const known = (names[`${sex}${isHead}${small}`] ??= new Map())
  return (part: number, id = 0, behind = ''): string => {
    if (!id) return ''
    const key = id * 100 + part * 10 + behind.length
    let name = known.get(key)
    if (!name) known.set(key, (name = nameOf(part, id, behind)))
    return name
  }
}

export function isBound(sex: Sex, hair: number): boolean {
  return hair > COSTUMES ? String(costume(hair)?.skin) === '1' : bound[sex].includes(hair)
}

/** Worn costumes take the place of parts; one of the face leaves only what it brings, and the hair. */
export function partsWith(description: unknown[], hair: unknown, face: unknown): number[] {
  const parts: number[] = []
  for (let part = 0; part <= PARTS; part++) parts.push(Number(description[part]) || 0)
  if (Number(hair) > 0) parts[HAIR] = Number(hair)
  const brought = costume(face)?.skin
  if (!brought) return parts
  const own = parts[HAIR]!
  parts.fill(0, 1)
  parts[HAIR] = own
  for (const part of String(brought).split(',')) parts[Number(part)] = Number(face)
  return parts
}

/** What is worn shows at the neck: clothes, or the robe of the sect by the rank there. */
function bodyName(
  sex: Sex,
  clothes: unknown,
  { groupId, position = 1, specialIcon }: AvatarOptions,
): string | null {
  if (Number(clothes) > 0) {
    const row = costume(clothes)
    return row && `${row.sex === FashionSex.MIXED ? 'common' : sex}_fashion_${clothes}_png`
  }
  if (!groupId) return `${sex}_group_0_body_png`
  if (specialIcon) return `${sex}_${specialIcon}_png`
  const robe = (tier: number) => `${sex}_group_${groupId}_${tier}_body_png`
  let tier = Math.min(MOST_ROBES, Math.ceil(position / 3))
  while (tier > 1 && !resources.knows(robe(tier))) tier--
  return robe(Math.max(1, tier))
}
