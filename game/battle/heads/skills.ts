import { fightClock } from '../../core/fight/fightClock'
import { setDisposableTimeout } from '../../core/util/disposables'
import { SkillKind } from '../../shared/fight'
import { isDefMiji } from '../effects/manuals/manualNames'
import type { FightHeadBase } from './fightHeadBase'

/** Whether this fighter may have the skill's button at all. */
export function showJuexueBtn({ getUserInfo: record, isMe }: FightHeadBase, kind: SkillKind): boolean {
  if (!record) return false
  const { cardSkill, cardEso, _canJuexue, _canMiJi } = record
  if (kind === SkillKind.MiJi) return isMe && !!_canMiJi && Number(cardEso?.id) > 0
  const level = kind === SkillKind.JueXue ? cardSkill?.atk : cardSkill?.def
  return (level ?? 0) > 0 && !!_canJuexue
}

export function showJuexueList(head: FightHeadBase): void {
  const { getUserInfo: d, btn_juexue_atk, btn_juexue_def, btn_juexue_miji } = head
  if (!d?.cardSkill) return
  const buttons = [
    [SkillKind.JueXue, btn_juexue_atk],
    [SkillKind.JueXueDef, btn_juexue_def],
    [SkillKind.MiJi, btn_juexue_miji],
  ] as const
  for (const [type, button] of buttons) if (button?.visible) button.refreshView({ type, d, head })
}

/** The bar shows where the power is of use, and on the portrait of somebody who has won with it. */
export function refreshAnger(head: FightHeadBase): void {
  const { getUserInfo: record, sceneId, pro_hp } = head
  if (!record) return
  head.showJuexueList()
  const { cardSkill, cardSkillLv = 0, _canJuexue, _canAnger } = record
  const isLearned = !!cardSkill && (cardSkill.atk > 0 || cardSkill.def > 0)
  const isOfUse = _canJuexue || sceneId.includes('main_')
  if ((isLearned && isOfUse) || (cardSkillLv > 0 && _canAnger)) head.refreshJuexueProgress()
  else if (pro_hp.juexue) pro_hp.juexue.visible = false
}

/** Both ultimates at once are called out as the one that attacks. */
const together = 400

export function juexueShout(head: FightHeadBase, side: 'atk' | 'def'): void {
  const { life, group } = head
  const now = fightClock()
  if (side === 'def' && now - life.shoutTime < together) return
  life.shoutTime = now
  shout(head, `img_tip_juexue_${side === 'def' ? 'def_' : ''}${group}_png`)
}

export function mijiShoot(head: FightHeadBase): void {
  const id = head.getUserInfo?.cardEso?.id
  if (id) shout(head, `img_tip_miji_${id}_png`)
}

const shoutMs = 1000

/** The skill's name flashes on the head. */
function shout(head: FightHeadBase, picture: string): void {
  const { img_juexue_name: image, life } = head
  if (image) {
    image.source = picture
    image.visible = true
    const end = () => {
      life.held.end('skillName')
      image.visible = false
    }
    life.held.set('skillName', setDisposableTimeout(end, shoutMs))
  }
  head.refresh()
}

/** Enough power for one release, or the skill still runs. */
export function canJuexueRelease({ getUserInfo: record }: FightHeadBase, kind: SkillKind): boolean {
  if (!record) return false
  const { cardSkillVal = 0, cardSkillOneCon = 0, skill } = record
  return cardSkillVal >= cardSkillOneCon || (skill?.[kind]?.ts ?? 0) * 1000 > fightClock()
}

/** The shield of the defence ultimate, and until when it stands. */
export function defJuexueTs({ getUserInfo: record, group }: FightHeadBase): { ts: number; mv: string } {
  return { ts: record?.skill?.[SkillKind.JueXueDef]?.ts ?? 0, mv: `unique_skill_def_${group}` }
}

/** The shield of the worn manual, once its button has shown it. */
export function defMijiTs({
  btn_juexue_miji: button,
}: FightHeadBase): { ts: number; mv: string; id: number } | null {
  const { cardEso, skill } = button?.entry?.d ?? {}
  const id = cardEso?.id ?? 0
  return isDefMiji(id) ? { ts: skill?.[SkillKind.MiJi]?.ts ?? 0, mv: `secret_skill_def_${id}`, id } : null
}
