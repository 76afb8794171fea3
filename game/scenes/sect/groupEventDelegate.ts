/*
 * Brings a coming sect war into the scene of a sect, as an extra person before the gate, a spoken
 * announcement and a countdown on a mark. What is shown is worked out from the war schedule, the
 * server clock and the level the player stands on. The panel asks for it on its ticks and when its
 * visibility changes, and an event about changed schedules starts the same checks. The delegate
 * owns its subscriptions and the running countdown, so it must be disposed together with the
 * scene.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import type { Component } from '../../../framework/ui/component'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { Fighter } from '../../battle/fighter'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { getGroupNpc, NpcPosition } from '../../core/scenes/sects'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { CREAM, GREEN } from '../../core/view/colours'
import { disposeNull } from '../../core/view/delays'
import { FightHeadType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import type { GroupSceneDelegate } from '../../world/delegates/groupSceneDelegate'
import {
  getGroupWarChallengeTime,
  getGroupWarInfo,
  getGroupWarMissionMs,
  getGroupWarMissionStatus,
  getGroupWarNoticeTime,
  isGroupWarNotice,
} from '../../world/events/eventSchedule'
import type { SectLevels } from './sectLevels'

export type WarMark = Component & { lbl_des: Label }

/** By this the scene knows who announces the war. */
export const herald = 'groupEvent'
const announcementMs = 10_000
const isOpen = () => FunUnlockManager.i.isOpen(FunKey.groupEvent)

/** What a coming war brings into the scene of a sect: who announces it, and how long it is until then. */
export class GroupEventDelegate implements Disposable {
  private disposeArr: Disposable[] = []
  private untilOpen: Disposable | null = null
  private countdown: Disposable | null = null

  constructor(
    private readonly panel: SectLevels,
    private readonly delegate: GroupSceneDelegate,
  ) {
    // The subscription is collected in disposeArr, so dispose() ends it along with the quest
    // listener and the countdown.
    on('event_info_change', this.checkEvent, this, this.disposeArr)
  }

  dispose(): void {
    this.disposeArr = dispose(this.disposeArr)
    this.untilOpen = disposeNull(this.untilOpen)
    this.countdown = disposeNull(this.countdown)
  }

  checkEvent(): void {
    if (!isOpen()) return
    this.refreshGroupWar()
    this.checkGroupWarCountDown()
    if (this.delegate.isOut() && getGroupWarInfo()) this.panel.onTick()
  }

  /** The next quest may open the war to this player. */
  refreshGroupWar(): void {
    // One listener is enough, so repeated calls while the feature is locked change nothing. It
    // removes itself once a quest has opened the feature, and the panel is then refreshed a single
    // time.
    if (isOpen() || this.untilOpen) return
    this.untilOpen = on('main_task_change', () => {
      if (!isOpen()) return
      this.untilOpen = disposeNull(this.untilOpen)
      this.panel.refresh()
    })
  }

  /** He stands before the gate until the war begins, and looks like the one who is about to come. */
  getGroupWarNpc(): Fighter | null {
    const { panel, delegate } = this
    const war = getGroupWarInfo()
    if (!panel._isReady || !isOpen() || !war || !delegate.isOut()) return null
    const now = serverNow()
    // Both ends are excluded: with the notice at 100 and the start at 200 he stands there from 101
    // to 199.
    if (now <= getGroupWarNoticeTime() || now >= war.st) return null
    // Looks and identity come from different people: cShow is that of the war's boss, while cId is
    // that of the sect's own disciple. The id is a string, by which the panel tells him from other
    // common NPCs.
    const boss = getConfig('monster_json', Number(getGroupWarMissionMs(delegate.groupId)))
    return {
      id: herald,
      type: FightHeadType.CommonNpc,
      hp: 1,
      maxHp: 1,
      cShow: boss?.cShow,
      cId: getGroupNpc(delegate.groupId, NpcPosition.DaShiXiong)?.id,
    }
  }

  onGroupWarAttackTap(): void {
    void OpenModule.openGroupWar('detail', this.delegate.groupId)
  }

  /** True while there is a war to be announced. */
  plotTick(): boolean {
    const cId = getGroupNpc(this.delegate.groupId, NpcPosition.DaShiXiong)?.id
    // Returning true makes the panel skip its ordinary plot for this tick, so false must be
    // returned whenever nothing was said.
    if (!isGroupWarNotice() || !this.getGroupWarNpc()) return false
    const desc = tr('main@dashixiongTip', { 0: tr('main@dashixiongTip2') })
    this.panel._plotDelegate?.plot([{ role: 2, cId, desc, dir: 1, time: announcementMs }])
    return true
  }

  /** The mark over the first disciple: until when the war can be fought, and how long it still goes on. */
  checkGroupWarCountDown(): void {
    const { comp_bigbrother: mark, visible } = this.panel
    // The old countdown goes first, before any early return, so two never write to the same label
    // and none runs while the panel is hidden. The panel calls this again when its visibility
    // changes.
    this.countdown = disposeNull(this.countdown)
    if (!visible) return
    const war = getGroupWarInfo()
    const sect = getUserField('group')
    mark.visible = false
    if (this.delegate.isOut() || !sect || !war) return
    const challenge = getGroupWarChallengeTime()
    const now = serverNow()
    // With the notice at 100 and the challenge at 200, a time of 150 counts down to 200. At 200
    // this test fails, and the end of the war is counted instead, provided the mission status of
    // the player's own sect is 1.
    if (getGroupWarNoticeTime() < now && now < challenge) this.count(challenge, 'main@eventing5', CREAM)
    else if (getGroupWarMissionStatus(sect) === 1 && !isOver(war.et))
      this.count(war.et, 'main@eventing6', GREEN)
  }

  private count(endTime: number, trKey: string, textColor: number): void {
    const { comp_bigbrother: mark } = this.panel
    mark.visible = true
    mark.lbl_des.textColor = textColor
    // Running out starts the whole choice again, which moves on to the next phase or leaves the
    // mark hidden.
    const complete = () => this.checkGroupWarCountDown()
    this.countdown = new Countdown({
      component: mark.lbl_des,
      endTime,
      trKey,
      format: 'hh:mm:ss',
      complete,
    })
  }
}
