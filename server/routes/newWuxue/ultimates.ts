/*
 * Raises the two ultimates, attack and defence, by one level per request, and turns the experience
 * gathered for them into books. Levels live in `i.cardSkill` under the same keys as `kinds`.
 */
import { param } from '../../../game/shared/growth/rows/param'
import { uniqueDefenseSkill, uniqueSkill } from '../../../game/shared/growth/rows/uniqueSkill'
import { parsePrizes } from '../../../game/shared/prizes'
import { badParam, Refusal, Status } from '../../refusal'
import { give } from '../../world/holdings'
import { pay } from '../../world/steps'
import type { Routes } from '../route'

const kinds = { atk: uniqueSkill, def: uniqueDefenseSkill }

export const ultimateRoutes = {
  /** An ultimate of the sect, learnt or a level further. */
  'cdn.e': ({ player, params }) => {
    const { i } = player
    const id = params.text('id')
    if (!Object.hasOwn(kinds, id)) throw badParam('id')
    const kind = id as keyof typeof kinds
    // The position must be above `lv - 1`: at level 2, position 1 is refused and 2 will do.
    const lv = i.cardSkill[kind]
    // The first level counts as grade 0, like none.
    if (!i.group || i.pos <= Math.max(0, lv - 1)) throw new Refusal(Status.failed, '职位不足')
    const next = kinds[kind][lv + 1]
    // Past the last row `next` is undefined, which `pay` refuses, so the level never grows beyond
    // the table.
    pay(player, next && { costs: parsePrizes(next.cost), lv: 0 })
    i.cardSkill[kind]++
    return {}
  },

  /** As much experience as fits becomes books. */
  'cdn.i': ({ player }) => {
    const [price, book] = parsePrizes(param.uniqueSkillExp!.value)
    const times = Math.floor(player.i.cardSkillExp / price!.num)
    if (!times) throw new Refusal(Status.failed, '绝学经验不足')
    // Only whole multiples of the price go; the rest stays for the next time.
    player.i.cardSkillExp -= times * price!.num
    give(player, [{ ...book!, num: times * book!.num }])
    return {}
  },
} satisfies Routes
