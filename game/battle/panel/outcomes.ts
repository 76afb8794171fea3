/*
 * Takes in the results of finished fights, lets each wait, shows it in a box and tidies up when
 * the box closes. fightOver adds a push to _overResList and a timer to gameOver; the two lists run
 * in step, and delayOver takes the first of both. _results holds the boxes still open. Together
 * with the waiting pushes it tells when the held effects may be released.
 */
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { inSession } from '../../core/session/onSessionEnd'
import { isVisibleOnStage } from '../../core/view/layout'
import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { normalizeBossAward } from '../../world/bosses/bossAward'
import type { FightOver } from '../fighter'
import { openBossChest } from '../overlays/bossChest'
import { FightResultEmptyPanel, FightResultPanel } from '../results/fightResultPanel'
import { portrait } from './books'
import { holdEffects, releaseEffects } from './effectHold'
import type { FightPanel } from './fightPanel'

/**
 * Merges the event into the bus's type, so that the put in showAwards is checked. It does nothing
 * at run time.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    FightResultPanelExit: true
  }
}

/** The last blow has to land first, and the fall to be seen. */
const pauseMs = 1200

/** A result waits for its turn; levels and quests that came with it wait for the result. */
export function fightOver(panel: FightPanel, push: FightOver): void {
  // A push without a sceneId is taken as meant for this scene.
  if (push.sceneId && push.sceneId !== panel._delegate.sceneId()) return
  panel.removeLock()
  const isTreasure = ({ propId, toId }: { propId: number; toId?: number }) =>
    !toId && ArmBookModel.getPropType(propId) === ArmBookPropType.FULL
  // One such award is enough to hold the effects back. releaseAfter lets them go after the last
  // result, or onExit does if the scene ends sooner.
  if (push.awds?.some(isTreasure)) holdEffects(panel)
  if (push.owner) push.ownerPlayer = ownerOf(panel, push.owner)
  // The list is used up from the front as results are shown. _overObj keeps the push under its
  // fight id, and a later push with the same id replaces the earlier one.
  panel._overResList.push(push)
  panel._overObj.set(push.id, push)
  panel.statusChange()
  panel.gameOver.push(setTimeout(() => panel.delayOver(), null, pauseMs))
}

function ownerOf(panel: FightPanel, id: NonNullable<FightOver['owner']>) {
  const owner = portrait(panel, id)
  const { my } = panel
  // If the player himself is the owner, the portrait takes its health from his head on the scene.
  if (owner && id === panel._myId && my?.getUserInfo) Object.assign(owner, { hp: my.hp, maxHp: my.maxHp })
  return owner ?? undefined
}

/** Shows the oldest result. */
export function delayOver(panel: FightPanel): void {
  // Both lists are shifted before anything is checked, so they stay in step. If either was empty,
  // nothing is shown.
  const timer = panel.gameOver.shift()
  const next = panel._overResList.shift()
  timer?.dispose()
  if (!timer || !next) return
  UI.remove('ConfirmSkin')
  const over: FightOver = { ...normalizeBossAward(next), fightType: panel._fightType }
  const { awds = [], phyFail = 0, phy } = over
  // A phyFail of 1 opens the result box even without awards. With neither, the empty panel
  // appears.
  const hasAwards = awds.length > 0 || phyFail >= 1
  const propId = panel._delegate.costId()
  // The cost flies up as a loss: a phy of 20 is shown as -20. It needs awards and a numeric cost
  // id.
  if (awds.length && phy && typeof propId === 'number') FlyPropItem.show({ num: -phy, propId })
  // A guide points at the scene: no box may cover it.
  if (UI.hasUIComponent('GuideClickView')) seen(panel)
  else if (hasAwards) showAwards(panel, over)
  else follow(panel, UI.openStackBox(new FightResultEmptyPanel()))
}

function showAwards(panel: FightPanel, over: FightOver): void {
  const { ownerPlayer, boxAwds } = over
  const box = new FightResultPanel()
  // The box is still open and in _results at this point. Passing it along keeps it from counting
  // as a result that others must wait for.
  box.finishEffectCall(() => setTimeout(() => releaseAfter(panel, box), null, 1000, box.disposeArr))
  UI.openStackBox(box, over, ownerPlayer, panel._delegate, false, null, panel.getRankList())
  follow(panel, box, () => {
    // The chest opens only if the player is still in the scene and sees it when he closes the box.
    if (boxAwds?.length && panel.isEnter && isVisibleOnStage(panel)) openBossChest(boxAwds)
    put('FightResultPanelExit')
  })
}

function follow(panel: FightPanel, box: FightResultPanel | FightResultEmptyPanel, closed?: () => void): void {
  panel._lastBox = box
  panel._results.add(box)
  const end = () => {
    // Taken out before seen runs, or releaseAfter would still find this box and keep the effects
    // held.
    panel._results.delete(box)
    // A newer result may be the last box by now, and its entry must stay.
    if (panel._lastBox === box) panel._lastBox = null
    seen(panel, closed)
  }
  box.exit(inSession(end))
}

/** What several fights brought is told after the last result. */
function releaseAfter(panel: FightPanel, shown?: UIComponent): void {
  // With two boxes open, closing the first releases nothing, because the second is still in the
  // set. A push waiting in _overResList has the same effect.
  const others = [...panel._results].filter((box) => box !== shown)
  if (!others.length && !panel._overResList.length) releaseEffects(panel)
}

function seen(panel: FightPanel, closed?: () => void): void {
  releaseAfter(panel)
  panel._btnView?.afterFight()
  // The chest and the FightResultPanelExit event belong to `closed`, so they come before
  // resultExit.
  closed?.()
  if (panel.isEnter) panel.resultExit()
}
