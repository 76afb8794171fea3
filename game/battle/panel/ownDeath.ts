import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { fightClock } from '../../core/fight/fightClock'
import { inSession } from '../../core/session/onSessionEnd'
import { setSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { FightLogKind } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import type { Fighter, RebornOffer } from '../fighter'
import { FightResultPanel } from '../results/fightResultPanel'
import { PvpLosePanel } from '../results/pvpLosePanel'
import type { FightPanel } from './fightPanel'

/** Who is not in the snapshot has fallen when a blow says so. */
const isDown = ({ _meInfo, _meDie }: FightPanel) => (_meInfo?.hp ?? (_meDie ? 0 : 1)) <= 0

/**
 * What the player's own record says opens, keeps or closes the box: after each snapshot, and after each change of health.
 * A blow that is under way opens it when it lands; over a new snapshot none lands any more.
 */
export function readOwnDeath(panel: FightPanel, isNewScene: boolean): void {
  if (!panel.isBossFight()) return
  if (!isDown(panel)) standUp(panel)
  else if (!panel._meDie) {
    // Nobody has seen the blow.
    panel._killer = null
    panel._meDie = { t: FightLogKind.attack, fId: 0, tId: panel._myId, hp: 0, pushTime: fightClock() }
    panel.myDie()
  } else if (isNewScene && !panel._drop) panel.myDie()
}

function standUp(panel: FightPanel): void {
  const { _deathBox: box } = panel
  forgetDeath(panel)
  // The answer to what he pays still counts.
  if (box && !box.isPaying) UI.remove(box)
}

export function forgetDeath(panel: FightPanel): void {
  panel._drop = false
  panel._meDie = panel._killer = null
  panel._data.rebornTime = undefined
}

export function myDie(panel: FightPanel): void {
  if (panel._meDie) panel.meDrop()
  // He may stand again before the blow is seen.
  else if (isDown(panel)) panel.onBack()
  put('my_die')
}

/** Asks the player whether to stand up again or to leave: once for each death. */
export function meDrop(panel: FightPanel): void {
  const { _meDie: death } = panel
  // On the way to another level nobody knows yet whether he lies there.
  if (panel._drop || !death || panel._levelMove) return
  panel._drop = true
  UI.remove('ConfirmSkin')
  // What was lost is told as a loss.
  death.awds = death.awds?.map((award) => ({ ...award, num: Math.abs(award.num) }))
  const offer = panel.rebornData()
  if (panel.canReborn() && offer.endTime <= serverNow()) leave(panel, false)
  // A guide points at the scene: no box may cover it.
  else if (UI.hasUIComponent('GuideClickView')) leave(panel, false)
  else askToReturn(panel, offer, (isGoingElsewhere) => leave(panel, isGoingElsewhere))
}

/**
 * Opens the box. Who does not pay for a return stays where he lies, or what `declined` makes of it. Where nobody has to leave
 * for it, the box hears the place's name, and says so.
 */
export function askToReturn(
  panel: FightPanel,
  offer: RebornOffer,
  declined: (isGoingElsewhere: boolean) => void,
  place: { sceneId?: string } = {},
): void {
  const box = openBox(panel, offer, place)
  const { buyRevive } = panel._data
  panel._deathBox = box
  const closed = () => {
    panel._deathBox = null
    if (box.isReborn) {
      // A snapshot that came meanwhile has counted it already.
      panel._data.buyRevive = buyRevive
      panel.reborn()
    } else if (isDown(panel)) declined(box.jumpRemove)
  }
  box.exit(inSession(closed))
}

/** What he had won before shows again afterwards. */
function openBox(
  panel: FightPanel,
  offer: RebornOffer,
  place: { sceneId?: string },
): FightResultPanel | PvpLosePanel {
  const { _meDie: death, _killer: killer, _fightType: type } = panel
  const autoQuit = panel.getRankList() !== null
  const canReborn = panel.canReborn()
  if (!killer || !death)
    return UI.openStackBox(new FightResultPanel(), place, null, null, canReborn, offer, null, autoQuit)
  const own = (panel.my?.getUserInfo ?? panel._meInfo) as Fighter
  return UI.openStackBox(new PvpLosePanel(), death, killer, canReborn, offer, own, type, autoQuit)
}

function leave(panel: FightPanel, isGoingElsewhere: boolean): void {
  if (!panel.isEnter) return
  setSessionValue('toUpAfterKilled', isGoingElsewhere)
  panel.onBack(false, true, !isGoingElsewhere)
}

const window = 10

export function rebornData(panel: FightPanel): RebornOffer {
  const { _data, _delegate: delegate } = panel
  const bought = _data.buyRevive ?? 0
  const prices = getConfig('count_json', PropId.reborn) ?? []
  return {
    cost: prices[Math.min(bought, prices.length - 1)]?.cost ?? 0,
    lft: delegate.maxRebornTime() - bought,
    buy: () => delegate.reborn(),
    endTime: _data.rebornTime ?? serverNow() + window,
  }
}

/** The server tells when he stands again. */
export function reborn(panel: FightPanel): void {
  forgetDeath(panel)
  panel._isClickBack = false
  panel.clearAtk()
  panel._data.buyRevive = (panel._data.buyRevive ?? 0) + 1
}
