/*
 * Runs the search for a prince among disciples who look alike. Each search, started by look or by
 * a changed monster, counts the disciples left, sets timers for those being questioned and
 * compares the count with the last one to tell the outcome. A disciple whose time is up is taken
 * out of the local data as if he had left. The bosses are watched as well, for the moment when
 * half of their health is gone.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { tr } from '../../../framework/data/locale'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { randomItem } from '../../core/util/lists'
import { type FightChangePush, FightHeadType, FightRoleAction } from '../../shared/fight'
import { SectId } from '../../shared/sectId'
import { BossViolentTip } from '../../world/boxes/bossViolentTip'
import { ChapterPanel } from './chapterPanel'

const { Boss, CommonNpc, PickMonster } = FightHeadType
const disciple = 235
const prince = 209

/** Inside all look alike. One of the disciples is a prince in disguise, and has to be found among them. */
export class ChapterPanel17 extends ChapterPanel {
  /** Dressed as one of them. */
  _hasTrans = false
  private suspects = 0
  private removals: Disposable[] = []
  /** The last known share of health of each boss. */
  private readonly shares = new Map<Fighter['id'], number>()

  /** Everybody wears the clothes of Kunlun here. */
  canSwitch(): boolean {
    return this._hasTrans || this._meInfo?.group === SectId.kunlun
  }

  override addPlayer(role: Fighter, asPlayer = true): FightHeadBase | undefined {
    // Written into the role before the base gets it, so the head is made from a role that is
    // already disguised.
    if (this.isIn && asPlayer) role.disguiseId = disciple
    return super.addPlayer(role, asPlayer)
  }

  override meet(head: FightHeadBase): boolean {
    const { userType, getUserInfo: record } = head
    // His time is still ahead, so he is being questioned. Returning true ends the meeting with the
    // tip.
    if (userType === PickMonster && (record?.timeSpot ?? 0) > serverNow()) {
      screens.tooltip(tr('main@findingHuoDu'))
      return true
    }
    if (userType !== CommonNpc || this.isIn || this._hasTrans) return false
    this._hasTrans = true
    this.my?.setUserInfo({ disguiseId: disciple })
    screens.tellSuccess(tr('main@gf_tip2'))
    return true
  }

  override look(): void {
    this.search()
  }

  /** He has clothes like theirs. */
  override findHelper(): DisplayObject | undefined {
    return this.isIn || this.canSwitch() ? undefined : this.headOf(CommonNpc)?.clickComp
  }

  override findHideout(): DisplayObject | undefined {
    return this.headOf(PickMonster)?.clickComp
  }

  override onMonsterPropertyChange(change: FightChangePush): boolean {
    const isShown = super.onMonsterPropertyChange(change)
    this.search()
    return isShown
  }

  private search(): void {
    // Drops the timers of the last search; those still needed are set again below with the time
    // that remains.
    this.removals = dispose(this.removals)
    // Has to be read before the new count replaces it, as the outcome rests on the difference.
    const before = this.suspects
    const disciples = this.monsterList.filter(({ userType }) => userType === PickMonster)
    const bosses = this.monsterList.filter(({ userType }) => userType === Boss)
    this.suspects = disciples.length
    for (const head of disciples) this.question(head)
    for (const head of bosses) this.watch(head)
    if (!this.isIn) return
    // He has shown himself: the others go back to their work.
    if (bosses.length) for (const head of disciples) this.sendAway(head, 0)
    // From 3 to 2 the elder speaks, from 1 to 0 the box opens, and from 0 to 0 nothing happens.
    if (!this.suspects && before) UI.openBox(new BossViolentTip(), prince)
    else if (this.suspects < before) this.sayElder('main@findHuoDuFail', 100)
  }

  private question(head: FightHeadBase): void {
    head.runOnSkinLoad(() => {
      if (head.progress_1) head.progress_1.lbl_info.text = tr('main@finding')
    })
    // timeSpot is in seconds: 100 against a clock of 95000 ms leaves 5000 ms. A missing or past
    // time gives no timer.
    const left = (head.getUserInfo?.timeSpot ?? 0) * 1000 - serverNow(false)
    if (left > 0) this.sendAway(head, left)
  }

  private sendAway({ id, uId }: FightHeadBase, ms: number): void {
    const leave = () => {
      // Out of the data first, so that a layout caused by the departure does not bring him back.
      this._data.ms = this._data.ms.filter((role) => role.id !== id)
      this.resetTickCache()
      this.roleLeave({ action: FightRoleAction.leave, role: { id, uId } })
    }
    this.removals.push(setTimeout(leave, null, ms))
  }

  /**
   * Speaks once when the share of health passes one half: 0.6 to 0.5 counts, 0.5 to 0.4 does not.
   * A boss seen for the first time starts from 0, so one who arrives already hurt stays silent.
   */
  private watch({ id, cId, hp, maxHp }: FightHeadBase): void {
    const before = this.shares.get(id) ?? 0
    const share = hp / maxHp
    // Stored before the return below, so the next call compares with this share even if nothing is
    // said now.
    this.shares.set(id, share)
    const plots = this._plotDelegate
    if (!plots || before <= 0.5 || share > 0.5) return
    const groups = this._delegate.plots('hp_50', cId).filter(({ word }) => plots.canPlot(word))
    plots.plot(randomItem(groups)?.word)
  }

  private sayElder(words: string, priority?: number): void {
    const elder = this.monsterList.findLast(({ userType }) => userType === CommonNpc)
    if (elder) this.sayAs(elder.cId, words, {}, priority)
  }

  override plotTick(now: number): void {
    // While disciples remain, the elder's hint replaces the usual plot.
    if (!this.suspects) super.plotTick(now)
    else if (this._plotDelegate?.canPlotTick()) this.sayElder('main@findHuoDu')
  }

  override onExit(): void {
    // These timers are in no list but removals, so they have to be stopped here.
    this.removals = dispose(this.removals)
    super.onExit()
  }
}
