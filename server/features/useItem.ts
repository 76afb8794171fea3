/**
 * What using an item does is a function below, under its `effectType`. `give` and `take` (`holdings.ts`) know where
 * each thing belongs that is won or paid; `features/bag/item/useItem.ts` tells the player.
 */

import { oneOf } from '../../game/shared/chance'
import { booty } from '../../game/shared/growth/rows/booty'
import { optionalBox } from '../../game/shared/growth/rows/boxes'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { pillsLeft } from '../../game/shared/growth/steps'
import { ItemEffectType, ItemType } from '../../game/shared/itemKinds'
import { parsePrizes } from '../../game/shared/prizes'
import type { ItemRow, WonRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import { Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import { give, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import { useTombTicket } from './tombSearches'
import { openTreasure } from './treasures'

declare module '../world/player' {
  interface Player {
    /** Until then nobody sees who the player is. */
    hideTs: number
  }
}

playerHas(() => ({ hideTs: 0 }))

/** Takes what is used and answers what the player has won. */
type Use = (call: Call, item: ItemRow, num: number) => WonRow[]

/**
 * Keyed by `effectType`; the `undefined` in the type makes `useItem` handle effects without an
 * entry. Entries that check a condition of their own do so before `take`, so a refusal leaves the
 * bag as it was.
 */
const uses: Record<number, Use | undefined> = {
  [ItemEffectType.single]: (call, row, num) => unpack(call, row, atOnce(num)),
  [ItemEffectType.several]: unpack,
  [ItemEffectType.sectPack](call, row, num) {
    if (!call.player.i.group) throw new Refusal(Status.failed, '请先加入一个门派')
    return unpack(call, row, num)
  },
  [ItemEffectType.danyao](call, { id }, num) {
    takePills(call.player, id, num)
    return []
  },
  [ItemEffectType.disguise]({ player, clock }, { id }, num) {
    take(player, id, atOnce(num))
    // Counted from now, not added to what is left: a second one used half an hour into the first
    // ends an hour and a half after the start, not two hours.
    player.hideTs = clock.seconds + HOUR
    return []
  },
  [ItemEffectType.partner]({ player }, { id, value }, num) {
    // `value` holds two numbers joined by a bar: with '12|5' and `num` 3, partner 12 gains 15
    // `af`.
    const [partnerId, gain] = String(value).split('|').map(Number)
    // An entry whose `af` is still 0 is refused just like a missing one.
    const partner = player.partner.find(({ cId, af }) => cId === partnerId && af > 0)
    if (!partner) throw new Refusal(Status.failed, '暂未结识红颜')
    take(player, id, num)
    partner.af += gain! * num
    return []
  },
  [ItemEffectType.randomTalent]({ player }, { id }, num) {
    take(player, id, num)
    const talents = Object.values(player.i.cardTalents)
    // Each use draws anew, so one talent may rise several times. The drawn objects are the
    // player's own, which is why `val++` is enough to change them.
    for (let n = 0; n < num; n++) oneOf(talents, Math.random).val++
    return []
  },
  [ItemEffectType.optional]({ player, params }, { id, value }, num) {
    const wanted = params.int('param')
    // The wish comes from the request, so it counts only if this box lists it; an unknown box ends
    // in the same refusal.
    const choice = optionalBox[String(value)]?.detail.find(({ propId }) => propId === wanted)
    if (!choice) throw new Refusal(Status.failed, '未选取道具')
    take(player, id, atOnce(num))
    return give(player, [choice])
  },
  [ItemEffectType.qizhen]({ player }, { id, value }, num) {
    if (!booty[String(value)]) throw notUsable()
    take(player, id, num)
    return openTreasure(player, Number(value), num)
  },
  [ItemEffectType.tombSearch]({ world, player }, _row, num) {
    // Nothing is taken here: `useTombTicket` gets the number but not the row.
    useTombTicket(world, player, num)
    return []
  },
}

export function useItem(call: Call, row: ItemRow, num: number): { awds: WonRow[] } {
  // An effect counts only on consumables; an item of another type is refused even if its
  // `effectType` has an entry.
  const use = row.type === ItemType.consumables ? uses[row.effectType] : undefined
  if (!use) throw notUsable()
  return { awds: use(call, row, num) }
}

/** Level and quest that a thing waits for. */
export function checkReached({ i }: Player, { lv = 0, taskId = 0 }: Pick<ItemRow, 'lv' | 'taskId'>): void {
  // The higher of the two levels decides: `lv` 40 with `mlv` 55 passes a demand of 50.
  if (Math.max(i.lv, i.mlv) < lv) throw new Refusal(Status.levelLack, '人物等级不足')
  if (i.mainTask.id < taskId) throw new Refusal(Status.failed, '主线任务尚未完成')
}

export function takePills(player: Player, id: number, num: number): void {
  // All or nothing: with 3 left, asking for 5 takes none.
  if (pillsLeft(id, player, writtenRows) < num)
    throw new Refusal(Status.failed, '已达到当前等级可服用丹药上限')
  take(player, id, num)
  // One entry per pill id, with the amounts summed up in it.
  const taken = player.takePill.find(({ cId }) => cId === id)
  if (taken) taken.num += num
  else player.takePill.push({ cId: id, num })
}

const notUsable = () => new Refusal(Status.failed, '该物品无法使用')

/**
 * Hands `num` back so that it can wrap an argument, and throws before the call around it runs.
 */
function atOnce(num: number): number {
  if (num > 1) throw new Refusal(Status.failed, '该物品一次只能使用一个')
  return num
}

function unpack({ player }: Call, { id, value }: ItemRow, num: number): WonRow[] {
  const goods = parsePrizes(String(value ?? ''))
  if (!goods.length) throw notUsable()
  take(player, id, num)
  return give(
    player,
    goods.map((good) => ({ propId: good.propId, num: good.num * num })),
  )
}
