/*
 * Switches the signs around a head: owner, fight, enemy, choice, picking and the red badge. Some
 * values are first written to the record or to life, and the images are set from there, so that a
 * redraw can repeat them. What runs for a time sits in a named slot of life.held, and fightStatus
 * looks at the slot of setFight before it touches their common mark.
 */
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { getUserField } from '../../core/player/userField'
import { followRedTip } from '../../core/scenes/redTips'
import { setDisposableTimeout } from '../../core/util/disposables'
import { setForeignText } from '../../core/view/richText'
import { getServerName } from '../../core/view/wording'
import { FightHeadType as Kind } from '../../shared/fight'
import { floatBob } from '../../ui/widgets/tweenEffects'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'
import type { RedTip } from './parts'

/** Marks that scenes set, beside those that follow from the record. */

/** What a fallen fighter leaves behind. */
export function dieClear(head: FightHeadBase): void {
  const { getUserInfo: record } = head
  if (record) record.bountyTs = 0
  head.removeAllBuffs()
  head.setOwner(null)
  head.setHolder(null)
}

/** Whose it is; a boss is after its owner. */
export function setOwner(head: FightHeadBase, owner?: Partial<Fighter> | null, text?: string): void {
  const { getUserInfo: record } = head
  const { lbl_guishu: label } = head
  label.visible = !!owner
  // A given text wins; without one, or with an empty one, the name is built from the owner's sId
  // and name.
  setForeignText(
    label,
    owner ? tr('main@wbOwnerTip2') + (text || getServerName({ sId: owner.sId, name: owner.name ?? '' })) : '',
  )
  if (record) record.target = owner?.id ?? 0
  head.onUpDateNextAoeTime()
}

/** The player knows which seat is his. */
export function setHolder(head: FightHeadBase, _holder?: unknown, missionId?: number): void {
  // The holder is read from the record, which must therefore be up to date before the call.
  const isMine = head.getUserInfo?.holder === getUserField('uId')
  if (missionId && head.userType === Kind.PickCrossThread && isMine) head.lbl_guishu.visible = false
}

/**
 * Has no effect while setFight holds its slot, so that a status of off cannot cut that moment
 * short.
 */
export function fightStatus({ img_fighting: mark, life }: FightHeadBase, on: boolean): void {
  if (mark && !life.held.has('fight')) mark.visible = on
}

/** A blow shows for a moment that somebody fights. */
export function setFight({ img_fighting: mark, life }: FightHeadBase): void {
  if (!mark) return
  mark.visible = true
  // Runs after 1.2 seconds; freeing the slot hands the mark back to fightStatus.
  const end = () => {
    life.held.end('fight')
    mark.visible = false
  }
  life.held.set('fight', setDisposableTimeout(end, 1200))
}

export function setAtk(head: FightHeadBase, on?: boolean | null): void {
  if (head.getUserInfo?.isAtk !== on) head.setUserInfo({ isAtk: on })
}

export function onUpDateEnemyState(
  { life, grp_fight: mark, isHideFace }: FightHeadBase,
  isEnemy = life.isEnemy,
): void {
  // Kept even if the mark cannot be painted now: a call without the argument, as in showState,
  // paints the remembered value again once the mask is gone.
  life.isEnemy = isEnemy
  if (mark && life.record) mark.visible = isEnemy && !isHideFace
}

export function setHuntTime(head: FightHeadBase, time: number): void {
  const { getUserInfo: record } = head
  if (!record || record.huntTime === time) return
  record.huntTime = time
  head.runOnSkinLoad(() => head.refresh())
}

export function setChoose(head: FightHeadBase, on: boolean): void {
  const { getUserInfo: record } = head
  if (!record) return
  record.isChoose = on
  head.refreshChoose()
}

export function refreshChoose({ img_choose: mark, getUserInfo: record }: FightHeadBase): void {
  if (mark) mark.visible = !!record?.isChoose
}

/** The tip over a seat that may be taken bobs, while anybody can see it. */
export function showSeatFloatHandle({ grp_seattip: tip, life }: FightHeadBase, on: boolean): void {
  // The tip's visibility is read at the time of the call, so the tip must be shown or hidden
  // first, as showSeat does.
  life.held.follow('seat', tip?.visible && on, () => floatBob(tip, { offsetY: -20, duration: 1000 }))
}

// Picking things up

const picked: readonly (Kind | 0)[] = [Kind.PickItem, Kind.SpecialMonster, Kind.PickMonster]

export function pickItem(head: FightHeadBase, on: boolean): void {
  const { progress_1: bar, life } = head
  if (!bar || !picked.includes(head.userType)) return
  // showPick empties the bar on a redraw unless this is set, so it has to be true before the bar
  // starts to fill.
  life.isPicking = on
  if (!on) {
    emptyPickBar(head)
    return
  }
  bar.lbl_info.visible = bar.labelDisplay.visible = true
  bar.value = 0
  bar.value = 100
}

export function emptyPickBar({ progress_1: bar }: FightHeadBase): void {
  if (!bar) return
  bar.lbl_info.visible = bar.labelDisplay.visible = false
  // Kept to be put back below; left at 0, the next pickItem would jump to full instead of sliding
  // there.
  const { slideDuration } = bar
  // At once: it must not be seen running back.
  bar.slideDuration = 0
  bar.value = 0
  bar.slideDuration = slideDuration
}

// Why somebody wants to be visited

const signs: Record<string, string> = {
  common: 'icon_gantanhao_png',
  task_fight: 'icon_renwu_zhuxian_2_png',
  task_info: 'icon_renwu_zhuxian_1_png',
}

/**
 * A kind that is not listed hides the badge. Once addRedRule has set funName, the badge is left to
 * the rule.
 */
export function showRedType({ tip1: tip, funName }: FightHeadBase, kind: string): void {
  if (!tip || funName) return
  tip.visible = kind in signs
  if (tip.visible) tip.icon.source = signs[kind]!
}

/** The badge follows a rule from now on, which also chooses its sign. */
export function addRedRule(head: FightHeadBase, name: string): void {
  head.runOnSkinLoad(() => {
    head.funName = name
    head.life.held.follow('rule', true, () => followRule(head, name))
  })
}

function followRule(head: FightHeadBase, name: string): Disposable {
  return head.tip1 ? followRedTip(name, head as FightHeadBase & { tip1: RedTip }) : { dispose() {} }
}
