import { hasTweens, removeTweens, tween } from '../../../engine/time/tween'
import { getConfig } from '../../../framework/data/tables'
import { getUserField } from '../../core/player/userField'
import { FightHeadType } from '../../shared/fight'
import type { FightHeadBase } from './fightHeadBase'
import { type BarColour, barColour } from './rules/barColour'

/** The thumbs of a full bar are so wide. */
export const BAR_WIDTH = 168
/** What is lost drains in this time; so little of it that nobody would see goes at once. */
const DRAIN = 200
const LITTLE = 10

export function setHp(head: FightHeadBase, value: number): void {
  const { getUserInfo: record } = head
  if (!record) return
  const wasAlive = head.hp > 0
  record.hp = value
  if (wasAlive === value > 0) head.refreshHp()
  else head.refresh()
}

export function setMaxHp(head: FightHeadBase, value: number): void {
  const { getUserInfo: record } = head
  if (!record) return
  record.maxHp = value
  head.refreshHp()
}

export function refreshHp(head: FightHeadBase): void {
  const { pro_hp: bar, getUserInfo: record, life } = head
  if (!bar || !record || life.held.has('heal')) return
  const { hp = 0, maxHp = 0 } = record
  if (maxHp > 0 && hp > maxHp) record.hp = maxHp
  // Somebody whose strength nobody knows is whole as long as he stands.
  showShare(head, maxHp > 0 ? Math.max(0, Math.min(1, hp / maxHp)) : Number(hp > 0))
}

export function showShare({ pro_hp: bar }: FightHeadBase, share: number): void {
  const { thumb_pre: front, thumb_back: back } = bar
  const width = BAR_WIDTH * share
  if (front.width === width && (back.width === width || hasTweens(back))) return
  bar.value = 100 * share
  removeTweens(back)
  if (Math.abs(back.width - width) <= LITTLE) back.width = width
  else tween(back).to({ width }, DRAIN)
  front.width = width
}

/** How the player should take the fighter. */
export function colourOf(head: FightHeadBase): BarColour {
  const record = head.getUserInfo!
  // A cart has its owner's number in place of a row's.
  const owner = record.type === FightHeadType.Biaoche ? record.cId : head.uId
  return barColour(record, {
    isMe: head.isMe || (!!owner && owner === getUserField('uId')),
    isMyGuild: head.isMyGuild(),
    isMyServer: head.isMyServer(),
    isCross: head.isCross,
    atkRange: getUserField('pvpSets.atkRange'),
    crossAtkRange: getUserField('pvpSets.crossAtkRange'),
  })
}

export function updateBloodColor(head: FightHeadBase): void {
  const { pro_hp: bar, getUserInfo: record, g_server: tag } = head
  if (!bar || !record) return
  if (record.type === FightHeadType.Player && record.sId && tag) {
    tag.visible = true
    head.lbl_server!.text = `s${record.sId}`
  }
  const colour = colourOf(head)
  bar.thumb_pre.source = `Hp_${colour}_png`
  if (head.img_side) head.img_side.source = `img_head_side_${colour}_png`
  if (record.type === FightHeadType.Biaoche) head.onUpDateEscortTime()
}

/** Clothes bring a rim of their own; else it tells of the equipment. */
export function updateBloodBg(head: FightHeadBase): void {
  const { pro_hp: bar, getUserInfo: record, isHideFace } = head
  if (!bar || !record) return
  const clothes = !isHideFace && record.fashion?.[2]
  const rank = record.equipMaster || 1
  bar.bg.source = `Hp_bg_${clothes || rank}_png`
  if (head.img_level) head.img_level.source = `box_token_lv_${rank}_png`
}

/** How many bars of health a boss has; the scene's bar shows them. */
export function bloodline({ userType, cId, life }: FightHeadBase): number {
  if (userType !== FightHeadType.Boss) return 1
  const rows = ['worldboss_json', 'mission_daily_json'] as const
  life.bloodline ??= rows.map((table) => getConfig(table, `${cId}.bloodline`, 0)).find(Boolean) ?? 1
  return life.bloodline
}

/** A blow that concerns the player. */
export function reduceHpEffect({ pro_hp: bar, life }: FightHeadBase): void {
  if (!bar) return
  const parts = [bar.thumb_back, bar.thumb_pre, bar.lbl_name]
  const end = () => {
    for (const flash of flashes) flash.stop()
    for (const part of parts) part.alpha = 1
  }
  life.held.end('flash')
  const flashes = parts.map((part) => tween(part).to({ alpha: 0.4 }, 100).to({ alpha: 1 }, 100))
  life.held.set('flash', { dispose: end })
}

/** Fills the bar before everybody's eyes; what the fighter really has shows again afterwards. */
export function addHeal(head: FightHeadBase): void {
  const { pro_hp: bar, life } = head
  bar.value = 100
  const thumbs = [bar.thumb_pre, bar.thumb_back]
  thumbs.forEach(removeTweens)
  for (const thumb of thumbs) tween(thumb).to({ width: BAR_WIDTH }, 3000)
  life.held.set('heal', { dispose: () => thumbs.forEach(removeTweens) })
  head.addMovie('fight_heal_1')
}

export function removeHeal(head: FightHeadBase): void {
  head.life.held.end('heal')
  head.refresh()
  head.removeMovie('fight_heal_1')
}
