import { display } from '../../../framework/runtime/display'
import type { PlayedLog } from '../../battle/fighter'
import { bookGroup } from '../../battle/panel/blows'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { StuntLogAction } from '../../battle/play/stuntLogAction'
import type { StuntName } from '../../battle/play/stunts'
import { FightLogKind } from '../../shared/fight'

const fast = 40
const higher = 200

/** Whether a boss of the level strikes at everybody. */
export const isSweep = ({ _bossIds }: FightPanel, { t, fId }: PlayedLog): boolean =>
  t === FightLogKind.group && _bossIds.includes(fId)

/** A blow at everybody that fills the screen. It counts before anything can be seen of it. */
export function playStunt(panel: FightPanel, log: PlayedLog, delay: number, stunt: StuntName): void {
  bookGroup(panel, log)
  if (panel._isReady) new StuntLogAction(log, stunt, false).execute(delay)
}

/** The same, quicker and above the heads. */
export function playHighStunt(panel: FightPanel, log: PlayedLog, delay: number, stunt: StuntName): void {
  bookGroup(panel, log)
  if (!panel._isReady) return
  const { stageW, stageH } = display
  const place = { x: stageW / 2, y: stageH / 2 - higher }
  new StuntLogAction(log, stunt, false, fast, place).execute(delay)
}
