import { levelGrowth } from '../../game/shared/levels'
import type { UserRecord } from '../../game/shared/userRecord'
import type { Player } from './player'

type Field = keyof UserRecord

/** What others may see of a player's record, in lists and on the player's page. */
const rowFields: Field[] = 'uId sId fp lv sex skin cShow cardEso group fashion'.split(' ') as Field[]
const pageFields: Field[] = [
  ...rowFields,
  ...('uNa pos arm armSkin cardTalents cardAc equip equipMaster gemMaster'.split(' ') as Field[]),
]

/** A player as lists of friends, foes and ranks show one. */
export function playerRow({ i, lastPlay }: Player, online: boolean) {
  const shown = { name: i.uNa, position: i.pos, online: online ? 1 : 0, acTime: lastPlay }
  return { ...pick(i, rowFields), uId: i.uId, ...shown }
}

/** One half of a player's page. */
export function playerCard(player: Player) {
  const { i, tokenList: tokens, takePill, bootyList: bootys, fashions, npcFate } = player
  const { atk, def, hp } = levelGrowth(i.lv)
  const further = {
    perHit: 0,
    perDodge: 0,
    perCrit: 0,
    critHurt: 0,
    pvpHurt: 0,
    pvpHarmless: 0,
    tAtk: 0,
    tDef: 0,
  }
  return {
    i: {
      ...pick(i, pageFields),
      card: i.cards,
      gNa: '',
      periods: {},
      tokens,
      takePill,
      bootys,
      fashions,
      npcFate,
    },
    attrs: { atk, def, hp, ...further },
    moduleAttrs: { level: { atk, def, hp } },
    formatAttrs: {},
  }
}

function pick(record: UserRecord, fields: Field[]): Partial<UserRecord> {
  return Object.fromEntries(fields.map((field) => [field, record[field]]))
}
