import { resources } from '../../../engine/resource/resourceManager'
import { removeTweens, tween } from '../../../engine/time/tween'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { fightClock } from '../../core/fight/fightClock'
import { FightEvents } from '../../core/fight/fightEvents'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getItemIconRes } from '../../core/items/itemIcons'
import { getKillTitle } from '../../core/player/killTitle'
import { getUserField } from '../../core/player/userField'
import { show } from '../../core/util/display'
import { getRoleImage, setHeadView } from '../../core/view/heads'
import { setImageSource } from '../../core/view/layout'
import { setForeignText } from '../../core/view/richText'
import { isMijiFirstStratum } from '../../models/newWuxue/mijiModel'
import { FightHeadType as Kind, SkillKind } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { showArmView } from '../../ui/items/armView'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'
import { emptyPickBar } from './marks'
import { searchEnd } from './rules/ends'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    refresh_my_fighthead: true
  }
}

/** The steps of a redraw: each shows one side of the record. */

type Head = FightHeadBase

/** Sizes of names: from five signs on they would reach into the neighbours' rings. */
const NAME = 36
const LONG_NAME = 29

const isOwn = ({ uId }: Fighter) => !!uId && uId === getUserField('uId')

/** Portraits are painted larger than they stand here, for fine screens. */
export const HEAD_SCALE = 177 / 160

/** What the player releases stands on the own head only, which hears of it when it begins. */
export function showOwnSkills(head: Head, role: Fighter): void {
  const own = isOwn(role)
  const mayUse = (kind: SkillKind) => own && head.canJuexueRelease(kind) && head.showJuexueBtn(kind)
  show(head.btn_juexue_atk, mayUse(SkillKind.JueXue))
  show(head.btn_juexue_def, mayUse(SkillKind.JueXueDef))
  show(head.btn_juexue_miji, own && head.showJuexueBtn(SkillKind.MiJi))
  head.life.held.follow('own', own, () => listenAsOwn(head))
}

function listenAsOwn(head: Head): Disposable {
  const listeners = [
    on('refresh_my_fighthead', () => head.refresh()),
    on(FightEvents.fight_juexue_start, (side: string) =>
      (side === 'atk' ? head.btn_juexue_atk : head.btn_juexue_def)?.showMv(),
    ),
    on(FightEvents.fight_miji_start, () => head.btn_juexue_miji?.showMv()),
  ]
  return { dispose: () => void dispose(listeners) }
}

export function showState(head: Head, { fdu }: Fighter): void {
  head.onUpdateFDu(fdu)
  head.refreshHp()
  head.refreshAnger()
  head.refreshMiji()
  head.refreshChoose()
  head.onUpDateEnemyState()
}

export function showName(head: Head): void {
  const { userName: name } = head
  if (!head.life.isNews('name', name)) return
  const { lbl_name: label } = head.pro_hp
  label.size = name.length > 4 ? LONG_NAME : NAME
  setForeignText(label, name)
}

/** The movies of the running defence skills. */
export function showShields(head: Head): void {
  const now = fightClock()
  const { defJuexueTs: ultimate, defMijiTs: manual } = head
  playWhile(head, 'juexue', ultimate.ts * 1000 > now && ultimate.mv, true)
  playWhile(
    head,
    'miji',
    !!manual && manual.ts * 1000 > now && manual.mv,
    isMijiFirstStratum(manual?.id ?? 0),
  )
}

function playWhile(head: Head, kind: string, name: string | false, inFront: boolean): void {
  head.life.held.follow(`shield_${kind}`, name, () => {
    head.addMovie(name as string, 1, 155, true, kind, 999, true, inFront)
    return { dispose: () => head.removeMovie(name as string) }
  })
}

/** Between servers the level gives way to the server, until the own fighter has struck at a player. */
export function showLevel(head: Head, { lv, sId, henshin }: Fighter): void {
  const { lbl_level: label, g_level: plate, life } = head
  const text =
    sId && !(head.isMe && life.hasHitPlayer) ? tr('main@serverShow1', { v: sId }) : String(lv ?? '')
  if (life.isNews('level', text)) label.text = text
  plate.visible = !!lv && !henshin && !head.isHideFace
}

export function showMarks(head: Head, role: Fighter): void {
  const now = fightClock()
  const isMate = !isOwn(role) && !!role.guild && role.guild === getUserField('guildId')
  show(head.img_locking, (role.bountyTs ?? 0) * 1000 > now)
  show(head.img_guishu, role.isBossOwner && !role.isBossGuildOwner)
  show(head.img_escort, role.carId)
  show(head.img_guild, role.carId && !role.disguiseId && isMate)
  show(head.img_red, (getKillTitle(role.kill ?? 0)?.id ?? 0) > 1)
  show(head.g_offline, role._offline_)
  show(head.img_search_box, searchEnd(role) * 1000 > now)
  const { img_guishuguild: mark } = head
  show(mark, role.isBossGuildOwner)
  if (mark?.visible) mark.source = `icon_common_head_guishuguild${role.isMyGuildOwner ? '' : '_2'}_png`
}

export function showSeat(head: Head, role: Fighter): void {
  const { isCrossThreadOwner: owns, isCrossThreadHolder: holds, holder } = role
  const isHeld = holds && !owns && !isOwn(role)
  const isMine = holder === getUserField('uId')
  show(head.img_guishuseat, owns && !holds)
  showHoldSeat(head, isHeld && isMine)
  show(head.grp_seattip, isHeld && !isMine)
  head.showSeatFloatHandle(!head.life.isPaused)
}

/** A seat that is kept for the player is stamped onto the head. */
export function showHoldSeat({ grp_holdseat: group, img_zhanling: stamp }: Head, shown: unknown): void {
  if (shown && stamp && !group.visible) {
    removeTweens(stamp)
    stamp.scaleX = stamp.scaleY = 2
    tween(stamp).to({ scaleX: 1.2, scaleY: 1.2 }, 300)
  }
  show(group, shown)
}

/** Filled only when it changed: its pictures by name cost more than all the rest. */
export function showPortrait(head: Head, role: Fighter): void {
  const { cmp_playerhead: view } = head
  if (role.type === Kind.Npc) role.cShow = getConfig('npc_json', `${role.cId}.cShow`, role.cShow)
  const hidden = head.isHideFace
  const { cardEso, type, cId, cShow, sex, icon, skin, fashion, group, pos, position, henshin } = role
  const { specialIcon, iconUrl, uId } = role
  const look = [
    hidden,
    cardEso?.id,
    type,
    cId,
    cShow,
    sex,
    icon,
    skin,
    fashion,
    group,
    pos,
    position,
    henshin,
    specialIcon,
    iconUrl,
  ]
  if (!head.life.isNews('portrait', look.join())) return
  view.__headScale__ = HEAD_SCALE
  // By the clock of fights, which other times here go by as well.
  const isThing = type === Kind.TaskItem
  const face = isThing ? undefined : faceOf(role)
  setHeadView(view, { ...role, icon: face, hideTs: 0 }, null, null, fashion, hidden)
  // A seat that nobody has taken is no blank face.
  show(view.img_bg, type !== Kind.Player || uId || icon || iconUrl || skin?.length)
  if (!isThing) return
  show(view.img_head, true)
  setImageSource(view.img_head, getItemIconRes(icon!), true)
}

/** Several of a kind are no twins, where they have pictures enough. */
function faceOf({ id, type, icon }: Fighter): Fighter['icon'] {
  if (type !== Kind.Monster && type !== Kind.GroupDefMonster_Npc) return icon
  const other = `${icon}_${1 + (Number(id) % 3)}`
  return resources.knows(getRoleImage(other, 'head')!) ? other : icon
}

export const isPicked = ({ type }: Fighter) => type === Kind.PickItem || type === Kind.PickMonster

/** What is picked up shows its name and how far that is, not how it feels. */
export function showPick(head: Head, role: Fighter): void {
  const { type, icon, pickEnable = true } = role
  const { img_icon: picture, progress_1: bar, pro_hp: life } = head
  show(picture, type === Kind.PickItem)
  if (picture?.visible && head.life.isNews('icon', icon)) setImageSource(picture, getItemIconRes(icon!), true)
  show(bar, isPicked(role) && pickEnable)
  const name = isPicked(role) ? head.userName : ''
  if (bar && head.life.isNews('thing', name)) bar.lbl_name.text = name
  life.visible = !isPicked(role)
  if (isPicked(role) && !head.life.isPicking) emptyPickBar(head)
}

/** An escort cart that somebody is after is shown with who defends it. */
export function showCart({ cmp_playerhead: view, target }: Head, { type }: Fighter): void {
  if (type !== Kind.Biaoche) return
  view.grp_role.visible = !!target
  view.img_head.visible = !target
}

export function showBar(head: Head): void {
  show(head.g_server, false)
  head.updateBloodColor()
  head.updateBloodBg()
}

/** The worn token lies before the bar, which makes room for it. */
export function showToken({ pro_hp: bar }: Head, role: Fighter): void {
  const token = role.token as number | Fighter['token']
  const id = typeof token === 'number' ? token : (token?.cId ?? 0)
  const { grp_monster: slot, lbl_name: name } = bar
  const isWorn = !!slot && id > 0
  bar.x = isWorn ? 40 : 30
  if (!slot) return
  name.x = isWorn ? 2 : -7
  slot.visible = isWorn
  const row = isWorn && getConfig('item_json', id)
  if (!row) return
  const { img_icon: icon, img_monsterBg: plate } = bar
  icon!.scaleX = icon!.scaleY = 0.4
  setImageSource(icon!, getItemIconRes(row.icon), true)
  plate!.source = `box_token_lv_${row.quality}_png`
}

/** Others see no weapon of somebody changed into another; an own one only once the player may have it. */
export function showWeapon(head: Head, role: Fighter): void {
  const { com_arm: view, isMe } = head
  if (!view) return
  const { arm = 0, armSkin, hideArm, henshin } = role
  const hasOne = arm > 0 && !hideArm && (!henshin || isMe)
  view.visible = hasOne && (!isMe || FunUnlockManager.i.isOpen(FunKey.arm))
  // It hangs beside the own head, and stands beside others.
  view.y = isMe ? 0 : 250
  view.anchorOffsetY = isMe ? 0 : view.height
  head.life.held.follow(
    'weapon',
    view.visible && `${arm}_${head.armSkinKey}`,
    () => showArmView(view, arm, armSkin, null, false, false, true) ?? { dispose() {} },
  )
}
