/*
 * Opens detail panels and question boxes with data made up on the spot, one function for each
 * picture. growUp writes a typical player's values and equipment into the user and the cache.
 * showWornPiece and showSetGem take whatever slot 1 holds, so a piece, and for the latter a gem,
 * has to be there first.
 */
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import { ActivityManager } from '../../../game/core/activity/activityManager'
import { getUserField } from '../../../game/core/player/userField'
import { serverNow } from '../../../game/core/time/serverClock'
import { RankDataCache } from '../../../game/models/rankDataCache'
import { EquipPropModel } from '../../../game/models/role/equipPropModel'
import { EquipSlot } from '../../../game/models/role/equipSlot'
import { ChaseKind } from '../../../game/shared/fight'
import { typical } from '../../../game/shared/growth/typical'
import { ArmAchievementPanel } from '../../../game/ui/details/armAchievementPanel'
import { EquipDetailPanel } from '../../../game/ui/details/equipDetailPanel'
import { GemDetailPanel } from '../../../game/ui/details/gemDetailPanel'
import { showItemDetails } from '../../../game/ui/details/itemDetails'
import { CommonActivityRankBar } from '../../../game/ui/rankBar/commonActivityRankBar'
import { confirmRichText } from '../../../game/ui/views/confirms'
import { HelpBox } from '../../../game/ui/views/helpBox'
import { KillConfirmBox } from '../../../game/ui/views/killConfirmBox'

/** The level stays as it is: every step up would greet the player with a box. */
export function growUp(): void {
  const user = getUserField()
  const { i, equipList } = typical(60, 60, user.sex)
  // Read before the assignment and written back by it, since the typical values in i may bring
  // their own level. The user object is changed in place.
  const { lv, mlv } = user
  Object.assign(user, { ...i, lv, mlv })
  cache.set('Equip.getList', { l: equipList })
  cache.set('Bag.getList', { l: [{ cId: 7103, num: 5 }] })
}

export const showItem = (propId: number): void => showItemDetails({ propId })

/** Strengthened, with gems and all entries. */
export function showWornPiece(): void {
  // The exclamation mark only quiets the type checker; with an empty slot the panel would be
  // handed nothing.
  EquipDetailPanel.show(EquipSlot.get(1).propModel!)
}

export function showBagPiece(): void {
  // Built here instead of taken from a slot, so this panel doesn't depend on what the player
  // wears.
  const piece = { cId: 9, eId: 20136, coe: 110, qlty: 8, entries: [101, 0, 3002] }
  EquipDetailPanel.show(new EquipPropModel().init(piece), true, true, true)
}

export function showSetGem(): void {
  GemDetailPanel.show(EquipSlot.get(1).getGem(1), { operable: true, pos: 1, grid: 1 })
}

export async function showDeeds(): Promise<void> {
  // Set before the panel opens, and left at 18 afterwards.
  getUserField().arm = 18
  await ArmAchievementPanel.show()
}

/**
 * The outer void drops the answer: the call returns without waiting for the player to choose.
 */
export const showChase = (): void => void KillConfirmBox.ask('main_301', '慕容秋', ChaseKind.revenge)

export const showRules = (): Promise<void> => HelpBox.show('角色')

export const askWithPictures = (): void =>
  void confirmRichText('是否花费100[102]刷新商店？刷新之后<font color=0xa8321f>已售罄</font>的也会补满。')

/** The first places of an activity in which the player is far behind. */
export async function showRanking(): Promise<void> {
  const now = serverNow()
  const round = { id: 'crossArena', idx: 1, cId: 1, start: now - 60, end: now + 9000 }
  // The round must be in the cache before initActMap runs, and its id is the one given to the bar
  // as actType.
  cache.set('Activity.getList', { l: [round], v: 1 })
  ActivityManager.initActMap(true)
  const { uId, uNa, skin } = getUserField()
  // The score falls by 300 with each rank: 8700 for the first, 7800 for the fourth and 900 for the
  // player at rank 27.
  const row = (uId: number, name: string, rank: number) => ({
    uId,
    name,
    skin,
    rank,
    sId: 2,
    score: 9000 - 300 * rank,
  })
  // Replaces the loader on the class itself, so later callers on this page get these rows too. It
  // has to happen before the bar is put on the stage and may ask for its ranking.
  RankDataCache.getCommActRank = async () => ({
    l: ['楚惊鸿', '沈听雪', '叶无痕', '苏落雁'].map((name, at) => row(at + 1, name, at + 1)),
    self: { ...row(uId, uNa, 27), isMe: true },
  })
  const bar = Object.assign(new CommonActivityRankBar(), { x: 144, y: 240 })
  bar.skinName = 'ViewCommonActivityRankShowSkin'
  bar.actType = 'crossArena'
  display.stage.addChild(bar)
}
