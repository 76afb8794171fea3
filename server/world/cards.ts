import { levelGrowth } from '../../game/shared/levels'
import type { Player } from './player'

/** A player as lists of friends, foes and ranks show one. */
export function playerRow({ i, lastPlay }: Player, online: boolean) {
  const { uId, sId, fp, lv, sex, skin, cShow, cardEso, group, pos, fashion } = i
  return {
    uId,
    name: i.uNa,
    online: online ? 1 : 0,
    acTime: lastPlay,
    sId,
    fp,
    lv,
    sex,
    skin,
    cShow,
    cardEso,
    group,
    position: pos,
    fashion,
  }
}

/** One half of a player's page. */
export function playerCard(player: Player) {
  const { i } = player
  const { atk, def, hp } = levelGrowth(i.lv)
  const shown = {
    ...{ uId: i.uId, uNa: i.uNa, lv: i.lv, fp: i.fp, group: i.group, pos: i.pos, sex: i.sex, skin: i.skin },
    ...{ cardEso: i.cardEso, cShow: i.cShow, gNa: '', arm: i.arm, armSkin: i.armSkin, fashion: i.fashion },
    ...{ card: i.cards, cardTalents: i.cardTalents, cardAc: i.cardAc, equip: i.equip },
    ...{ equipMaster: i.equipMaster, gemMaster: i.gemMaster, periods: {} },
    ...{ tokens: player.tokenList, takePill: player.takePill, bootys: player.bootyList },
    ...{ fashions: player.fashions, npcFate: player.npcFate },
  }
  return {
    i: shown,
    attrs: {
      ...{ atk, def, hp, perHit: 0, perDodge: 0, perCrit: 0, critHurt: 0 },
      ...{ pvpHurt: 0, pvpHarmless: 0, tAtk: 0, tDef: 0 },
    },
    moduleAttrs: { level: { atk, def, hp } },
    formatAttrs: {},
  }
}
