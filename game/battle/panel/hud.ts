/*
 * Dresses the fight scene around the blows themselves: grounds and level position, the place bar,
 * the stamina tip, the heads, invitations and chat bubbles. State that must outlast a call, such
 * as _shakeId, _scaleMotion, _roomLabel and _fighterSelect, lives on the panel, so one panel's
 * state does not leak into another's. Several functions go back through the panel's own methods,
 * for example panel.removeShake() or panel.atkModeChange(), instead of calling their neighbours
 * directly. Optional parts such as cop_top, my and atk_mode may be missing, and are then skipped.
 */
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { Label } from '../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { isReply } from '../../core/net/requests'
import { getEnemyIds } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { levelHeight, shownHeight } from '../../core/util/design'
import { disposeNull } from '../../core/view/delays'
import { keepFitted } from '../../core/view/layout'
import { FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import { TicketBuyBox } from '../../ui/shop/ticketBuyBox'
import { shake as tremble } from '../../ui/widgets/shake'
import { breathe } from '../../ui/widgets/tweenEffects'
import { FriendInvitePanel } from '../../world/boxes/friendInvitePanel'
import { ArmSceneChangeSkin } from '../change/armSceneChange'
import { ListMainFightSkin } from '../list/fighterList'
import { PanelPatternSetSkin } from '../list/patternSet'
import type { FightPanel } from './fightPanel'

/** What the chat tells of a message; `msg` is a record where it is more than words. */
export interface ChatLine {
  msg: unknown
  uId?: number
  roomId?: unknown
}

// Backgrounds

export function refreshBg({ _delegate, bg_fight, bg_fight1, scaleX }: FightPanel): void {
  // The second ground serves only a scene with two levels, and only while the player is on the
  // inner one. Without isMoveScene, bg_fight is used even if isIn() holds.
  const ground = _delegate.isMoveScene && _delegate.isIn() ? bg_fight1 : bg_fight
  if (!ground) return
  ground.source = _delegate.res()
  // On low screens everything is shown smaller; the ground still reaches the edges.
  ground.scaleX = ground.scaleY = 1 / scaleX
}

/** The middle of the level's picture shows; the inner one lies above the outer. */
export function initMoveContainer({ _delegate }: FightPanel): number {
  // The first term centres the level and turns negative on a screen lower than the level. With a
  // level of 1000 and a shown height of 800, the outer level puts the container at -100 and the
  // inner one at 900, a whole level further down, which brings the part above into view.
  return (shownHeight() - levelHeight) / 2 + (_delegate.isIn() ? levelHeight : 0)
}

/** Shows the level that the player is on, without the way there. */
export function placeLevels(panel: FightPanel): void {
  const { moveContainer } = panel
  if (!moveContainer) return
  keepFitted(panel, () => {
    moveContainer.y = panel.initMoveContainer()
  })
}

/** Where these stand on the outer level; the inner one lies above it. */
const outer = { grp_1: 345, grp_1_img: 345, grp_1_label: 345, grp_enemy: 253, storyNode: 145 }

export function refreshGrpPos(panel: FightPanel): void {
  const { _delegate: delegate, cop_top: bar } = panel
  // Damage numbers share one static container, so this scene has to claim it before its own blows
  // are drawn.
  panel.setHurtContainer(true)
  if (delegate.isMoveScene)
    for (const [name, y] of Object.entries(outer)) {
      const group = panel[name as keyof typeof outer]
      // The y is computed from the table and not from the group's present place, so repeated calls
      // do not add up.
      if (group) group.y = delegate.isIn() ? y - levelHeight : y
    }
  if (!bar) return
  const name = delegate.name()
  // A place without a name hides the whole bar; the former text stays in the label unseen.
  bar.visible = !!name
  if (name) bar.lbl_place.text = name
  if (panel._fightType === FightType.worldboss && bar.img_box)
    bar.img_box.source = `box_main_fight_type_${delegate.canFightUser() === 0 ? 1 : 2}_png`
}

const shakes = 10

export function shake(panel: FightPanel): void {
  // _shakeId holds a single handle. Starting a second shake without ending the first would lose
  // the means to stop it.
  panel.removeShake()
  const ground = panel.getBg()
  if (ground) panel._shakeId = tremble([ground], shakes)
}

export function removeShake(panel: FightPanel): void {
  panel._shakeId = disposeNull(panel._shakeId)
}

/** On the platform of the makers a line tells in which room of the server one is. */
export function refreshRoomNum(panel: FightPanel): void {
  const { room, room_num: num } = panel._data
  // The label is made once, at the first call that has a room; later calls only renew its text.
  if (!panel._roomLabel && room && platformPort.getPlatformInfo().name === 'zorbit') {
    panel._roomLabel = new Label()
    panel.addChild(panel._roomLabel)
  }
  if (panel._roomLabel) panel._roomLabel.text = tr('main@fightRoom', { room, num })
}

// The bars

export function onTiliNumUpdate(panel: FightPanel): void {
  const tip = panel.cop_top?.g_tip_2
  if (!tip) return
  // The tip shows only when none is left; one unit is enough to hide it.
  tip.visible = PropModel.getNum(PropId.tili) === 0
  // The breathing is started at the first showing and kept. Without the second check each update
  // at zero would add another motion to the same tip.
  if (!tip.visible || panel._scaleMotion) return
  panel._scaleMotion = breathe(tip, 1000, 0.9)
  panel.disposeArr.push(panel._scaleMotion)
}

export async function modeChange(panel: FightPanel, onWords: string): Promise<void> {
  // Flips the switch between 0 and 1; a missing record counts as 0, so the first use turns it on.
  const value = 1 - (getUserField('pvpSets')?.auto ?? 0)
  // The record says what holds, also after a refusal.
  if (!isReply(await panel._delegate.fightSet('auto', value))) return panel.atkModeChange()
  // The caller's words are for switching on only; switching off has one text for every caller. The
  // statistic below likewise counts only switching on.
  screens.tellSuccess(tr(value ? onWords : 'main@fightMode4'))
  if (value) spotStat({ type: SpotStatEvent.autoFight })
}

export function atkModeChange({ atk_mode }: FightPanel): void {
  // Only exactly 1 counts as on, so a missing pvpSets leaves the button unselected.
  if (atk_mode) atk_mode.selected = getUserField('pvpSets')?.auto === 1
}

export const buyStamina = (): void => TicketBuyBox.show(PropId.tili)

export function onPatternSet({ _data, _fightType, _delegate }: FightPanel): void {
  PanelPatternSetSkin.show(_data.scene ?? '', _fightType, _delegate)
}

export function onInvite(panel: FightPanel): void {
  const { _data, _delegate } = panel
  // The fight's own data may lack a scene; the delegate is asked then. The guild id goes along
  // with it, and panel.filter decides for each player whether he may be offered.
  const scene = _data.scene ?? _delegate.sceneId()
  void FriendInvitePanel.show(scene, getUserField('guildId'), (player) => panel.filter(player))
}

/** Whether somebody may be invited. */
export function filter({ _data, _delegate }: FightPanel, player: { uId: number }): boolean {
  // _data.ps holds only the others in the scene, so the player's own id needs a test of its own.
  const isHere = player.uId === getUserField('uId') || _data.ps.some(({ uId }) => uId === player.uId)
  return !isHere && _delegate.canEnter(player)
}

export function showHideFighters(panel: FightPanel): void {
  // The list is created at the first click and afterwards only shown and hidden, never built anew.
  panel._fighterSelect ??= panel.addChild(new ListMainFightSkin())
  const { _fighterSelect: list } = panel
  panel._isSelectShow = !panel._isSelectShow
  if (panel._isSelectShow) {
    list.show()
    // The rows are renewed at each opening.
    panel.userListChange()
  } else list.hide()
}

// Heads

/** What changes in the player's record shows on the own head. */
export function onUpDateLevel({ my }: FightPanel): void {
  my?.setUserInfo({ lv: getUserField('lv') })
}

export function onMyKillChange({ my }: FightPanel): void {
  my?.setUserInfo({ kill: getUserField('kill') })
}

export function onMyTokenChange({ my }: FightPanel): void {
  my?.setUserInfo({ token: getUserField('token') })
}

export function refreshAllPlayerHeads({ playerList, my }: FightPanel): void {
  for (const head of playerList) head.refresh()
  my?.refresh()
}

export function onUpDateEnemyState({ _delegate, playerList }: FightPanel): void {
  if (!_delegate.isShowEnemyLogo) return
  // Read once before the loop, so all heads are judged by the same list.
  const enemies = getEnemyIds()
  for (const head of playerList) head.onUpDateEnemyState(enemies.includes(head.uId))
}

export function onClickMyHead(_panel: FightPanel): void {
  // While the function is still locked a click does nothing at all, and btn_click is not sent
  // either.
  if (!FunUnlockManager.i.isOpen(FunKey.armSkinFast)) return
  ArmSceneChangeSkin.show()
  put('btn_click', { name: 'guide_myPlayerHead_c' })
}

/** A player in disguise keeps the name of the disguise. */
export function getMyName({ my }: FightPanel): string {
  // Without an own head, hideTs becomes 0 and the name from the record is used.
  const { hideTs = 0, name } = my?.getUserInfo ?? {}
  // hideTs is the moment the disguise ends. With 1004 it holds at server time 1003 and is over at
  // 1004; an empty disguise name also falls back to the real one.
  return hideTs > serverNow() && name ? name : getUserField('uNa')
}

const chatChannels = ['WORLD', 'GROUP', 'CROSS']
const chatMs = 2000

export function updateChat(panel: FightPanel, channel: string, { msg, uId, roomId }: ChatLine): void {
  // Only plain words from the three open channels become a bubble. Records, messages that belong
  // to a room and other channels are dropped without notice.
  if (typeof msg !== 'string' || roomId || !chatChannels.includes(channel)) return
  panel.showTalk({ talk: { foreign: msg }, uId }, true, chatMs)
}
