import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { isInGuildBattleScene } from '../../../core/fight/fightScene'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { disposeNull } from '../../../core/view/delays'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'

/** What the battle's screens share stays while one of them follows the other. */

const heads = 'VCFightHead'
const keep = -1
/** Milliseconds between the plan that closes and the arena that opens, and until nobody needs the heads. */
const [GAP, IDLE] = [2000, 30_000]

let isInit = false
let exit: Disposable | null = null

export function init(): void {
  if (isInit) return
  isInit = true
  FightHeadBase.destroyDelay(heads, keep)
}

export function clean(): void {
  exit = disposeNull(exit)
  if (!isInit) return
  isInit = false
  FightHeadBase.destroyDelay(heads, IDLE)
}

onSessionEnd(clean)

/** The plan has closed. */
export function onExit(): void {
  exit?.dispose()
  exit = setTimeout(release, null, GAP)
}

function release(): void {
  exit = null
  if (UI.hasUIComponent('GuildBattleMainPanel') || isInGuildBattleScene()) return
  releaseFeatureRes('guildBattle')
  clean()
}
