import { getCache } from '../../../framework/data/cache'
import { calcDataPower } from '../../core/attributes/propertySet'
import { getEquipTalentAdd } from '../../models/role/equipLists'
import { tableRows } from '../../models/tableRows'
import type { GrowthModule } from '../../shared/growth/growth'
import type { BookRecord } from '../../shared/growth/holdings'
import type { PlayerCard, PlayerRole } from '../../shared/playerCard'
import type { UserRecord } from '../../shared/userRecord'

export const PLAYER_INFO = 'Player.getInfo'

type Half = Partial<PlayerCard>
type Talents = UserRecord['cardTalents']
/** Powers by what they come from; entries beside them are no powers. */
type Powers = Record<string, GrowthModule | number> & { role: GrowthModule }

/** Treasures of one grade. */
export interface BootyGroup {
  key: string
  num: number
  data: BookRecord[]
}

const half = (side: 'u' | 'f') => getCache<Half>(PLAYER_INFO, side, {})
const role = (side: 'u' | 'f'): PlayerRole => half(side).i ?? {}
const inUse = (tokens: NonNullable<PlayerRole['tokens']>) => tokens.find(({ use }) => use > 0)

/** Points of each meridian, with what the same player's equipment adds. */
function talentsOf({ cardTalents = {}, equip = {} }: PlayerRole): Talents {
  const points = Object.entries(cardTalents).map(([position, { pos, val }]) => [
    position,
    { pos, val: val + getEquipTalentAdd(Number(position), equip) },
  ])
  return Object.fromEntries(points)
}

/**
 * What the player's pages show: the viewer's own data and those of whom he looks at, as they came with the last page that
 * was opened. On the own page there is nobody else.
 */
export class PlayerInfoData {
  get myRoleData(): PlayerRole {
    return role('u')
  }
  get otherRoleData(): PlayerRole {
    return role('f')
  }

  get myAttr() {
    return half('u').attrs ?? {}
  }
  get otherAttr() {
    return half('f').attrs ?? {}
  }

  get myModuleAttrs() {
    return half('u').moduleAttrs ?? {}
  }
  get otherModuleAttrs() {
    return half('f').moduleAttrs ?? {}
  }

  get myFormatAttrs(): Powers {
    return this.changeFormat(half('u').formatAttrs, this.myModuleAttrs)
  }
  get otherFormatAttrs(): Powers {
    return this.changeFormat(half('f').formatAttrs, this.otherModuleAttrs)
  }

  get myCard() {
    return role('u').card ?? {}
  }
  get otherCard() {
    return role('f').card ?? {}
  }

  get myTalent(): Talents {
    return talentsOf(role('u'))
  }
  get otherTalent(): Talents {
    return talentsOf(role('f'))
  }

  get myGroup(): number {
    return role('u').group ?? 0
  }
  get otherGroup(): number {
    return role('f').group ?? 0
  }

  get myEquip() {
    return role('u').equip ?? {}
  }
  get otherEquip() {
    return role('f').equip ?? {}
  }

  get myToken() {
    return role('u').tokens ?? []
  }
  get otherToken() {
    return role('f').tokens ?? []
  }

  get myPill() {
    return role('u').takePill ?? []
  }
  get otherPill() {
    return role('f').takePill ?? []
  }

  get myBooty() {
    return role('u').bootys ?? []
  }
  get otherBooty() {
    return role('f').bootys ?? []
  }

  get myFashions() {
    return role('u').fashions ?? []
  }
  get otherFashions() {
    return role('f').fashions ?? []
  }

  get myDress() {
    return role('u').fashion ?? []
  }
  get otherDress() {
    return role('f').fashion ?? []
  }

  get myUseToken() {
    return inUse(this.myToken)
  }
  get otherUseToken() {
    return inUse(this.otherToken)
  }

  /** All powers side by side. What has no line of its own counts as the role's. */
  changeFormat(
    lines: Half['formatAttrs'] = {},
    { level, groupTeach, title }: PlayerCard['moduleAttrs'],
  ): Powers {
    const fp = [level, groupTeach, title].reduce((sum, attributes) => sum + calcDataPower(attributes), 0)
    return Object.assign({}, ...Object.values(lines), { role: { fp } })
  }

  /** The treasures of whom the page is about, by grade, the youngest first. */
  getBootyList(): BootyGroup[] {
    const groups = new Map<number, BookRecord[]>()
    for (const booty of this.otherRoleData.uId ? this.otherBooty : this.myBooty) {
      const row = tableRows.row('booty', booty.id)
      if (row && booty.lv > 0) groups.set(row.group, [...(groups.get(row.group) ?? []), { ...booty }])
    }
    return [...groups]
      .sort(([a], [b]) => a - b)
      .map(([key, data]) => ({ key: String(key), num: data.length, data: data.sort((a, b) => b.id - a.id) }))
  }
}
