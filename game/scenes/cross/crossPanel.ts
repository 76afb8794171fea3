/**
 * A scene for several servers: a `Place` with `cross` on the server, a delegate that is `crossServed`, and a
 * `CrossPanel`; `heroLandPanel.ts` is a whole one. Which maps lie on other servers, and when, says the activity
 * "mission".
 */

import { resources } from '../../../engine/resource/resourceManager'
import { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { HeadPlace } from '../../battle/fighter'
import { HurtRankView } from '../../battle/overlays/hurtRankView'
import { hangAtEdge } from '../../battle/panel/bars'
import { FightPanel } from '../../battle/panel/fightPanel'
import type { HurtRankKind } from '../../battle/results/hurtRanks'
import { inRow, roomyPlace } from '../../battle/roster/slots'
import type { ActivitySwitch } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { getSafeArea } from '../../core/util/safeArea'
import { RankEvent } from '../../models/rankDataCache'
import type { DamageRanks, FightSnapshot, FightType } from '../../shared/fight'
import { withLoading } from '../../ui/loading/withLoading'
import type { CrossSceneDelegate } from '../../world/delegates/crossSceneDelegates'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { Journey } from '../../world/router/journey'
import { jumpTo } from '../../world/router/jumpTo'
import { isLeaveLocked } from '../../world/router/leaveLocks'
import { leaveSceneThen } from '../../world/router/leaveScene'

type Enter = (
  cId: number,
  groupId: number,
  target?: number,
  btype?: number,
  onEntered?: () => void,
) => Promise<void>

/** The way into one kind of these scenes; on the way somebody may be chased. Refusals reach the caller. */
export const entrance =
  (Panel: () => typeof CrossPanel, delegate: CrossSceneDelegate): Enter =>
  (cId, groupId, target, btype, onEntered) =>
    visit(Panel(), delegate, { cId, groupId, target, btype }, onEntered)

/** The same for all scenes that are entered like them, also on the own server. */
export async function visit<Delegate extends FightDelegate>(
  Panel: new (type: FightType, data: FightSnapshot, delegate: FightDelegate) => FightPanel,
  delegate: Delegate,
  place: Partial<Delegate>,
  onEntered?: () => void,
): Promise<void> {
  const journey = Journey.current
  // What is asked for meanwhile is another scene's: only the picture is known from here.
  const ground = Object.assign(Object.create(delegate) as FightDelegate, place).res()
  await withLoading(resources.load(ground))
  const ask = () => {
    Object.assign(delegate, place)
    return delegate.reconnect(false)
  }
  const snapshot = await journey.enter(delegate.isCross() ? ask : () => askOverBreaks(journey, ask), () =>
    delegate.leave(),
  )
  if (!journey.isWanted()) return
  if (!snapshot) {
    jumpTo('none1')
    return
  }
  onEntered?.()
  setSessionValue('wb_fp', getUserField('fp'))
  UI.clearBox()
  UI.showPanel(new Panel(delegate.fightType(), snapshot, delegate))
}

/** What was under way when the connection broke is never answered: once it is back the player asks again. */
function askOverBreaks<T>(journey: Journey, ask: () => Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const attempt = () => {
      if (!journey.isWanted()) return connected.dispose()
      void ask()
        .then(resolve, reject)
        .finally(() => connected.dispose())
    }
    const connected = on('socket_connected', attempt)
    attempt()
  })
}

const lockMs = 1000

/** Scenes of events for several servers: two rows of players, who have to leave when the event ends. */
export class CrossPanel extends FightPanel {
  _rankList: DamageRanks | null = null
  private hasToldEnd = false
  /** Where the ranking begins, below the place's own bar. */
  protected ranksAt = 200

  override get maxCount(): number {
    return 2 * inRow
  }

  override getPos(slot: number): HeadPlace {
    return roomyPlace(slot, 252)
  }

  /** The event's switch, also when it has closed by now. */
  protected leaveAfter(event: ActivitySwitch): void {
    this.disposeArr.push(funOpen.watch(event, (isOpen) => !isOpen && this.endVisit(event)))
  }

  /** Whoever is held by a fight leaves as soon as it lets go of him. */
  private endVisit(event: ActivitySwitch): void {
    if (!this.isEnter || funOpen.isOpen(event)) return
    if (!this.hasToldEnd) screens.tooltip(tr('main@actIsEnd'))
    this.hasToldEnd = true
    if (isLeaveLocked()) void this.delayFun(() => this.endVisit(event), lockMs)
    else void leaveSceneThen(() => {})
  }

  /** With the player himself. */
  protected get players(): number {
    return this._data.ps.length + 1
  }

  protected showPlayers(): void {
    const label = this.cop_top?.lbl_num_player
    if (label) label.text = String(this.players)
  }

  protected showRanks(ranks: DamageRanks | undefined, kind: HurtRankKind, isCross = false): void {
    if (!ranks) return
    this._rankList = ranks
    const group = new Group()
    group.touchEnabled = false
    group.left = 0
    group.top = getSafeArea().top + this.ranksAt
    group.addChild(new HurtRankView(this._rankList, kind, isCross))
    // What fighters say is read in front of it.
    const words = this.grp_plotContainer
    this.addChildAt(group, words ? this.getChildIndex(words) : this.numChildren)
    hangAtEdge(this, group, 'left')
  }

  protected hearRanks(ranks: DamageRanks | undefined): void {
    if (!ranks) return
    put(RankEvent.refresh_ranklist, ranks)
    this._rankList = ranks
  }
}
