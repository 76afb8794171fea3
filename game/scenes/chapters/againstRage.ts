import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { fightClock } from '../../core/fight/fightClock'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { FightHeadBuffType } from '../../shared/fight'
import { type ChapterPanel, isStanding, thing } from './chapterPanel'
import { PickUp } from './pickUp'

const { rage, property_down: sure } = FightHeadBuffType

/** Whether the first rage that lies on somebody holds; one without an end stays. */
export function isRaging(role?: Fighter): boolean {
  const typeOf = (id: number) => getConfig('mission_buff_json', id)?.type
  const first = isStanding(role) ? role!.buffs?.find(({ id }) => typeOf(id) === rage) : undefined
  if (!first) return false
  const { duration = 0 } = first
  return duration <= 0 || duration * 1000 > fightClock()
}

interface Tool {
  id: string
  cId: number
  /** Whose rage it helps against. */
  boss: number
  taken: string
  /** Said to who still has its help, with the seconds left. */
  held: string
}

/** While a boss rages something lies there that makes every blow of whoever takes it strike. */
export class AgainstRage {
  private readonly taking: PickUp

  constructor(
    private readonly panel: ChapterPanel,
    private readonly tool: Tool,
  ) {
    this.taking = new PickUp(panel, 2, 2300)
  }

  stop(): void {
    this.taking.stop()
  }

  /** To stand before all others. */
  show(fighters: Fighter[]): Fighter[] {
    const { panel, tool } = this
    const boss = panel.isIn ? panel.record(tool.boss) : undefined
    return isRaging(boss) ? [thing(tool.id, tool.cId), ...fighters] : fighters
  }

  meet(head: FightHeadBase): boolean {
    const { panel, tool, taking } = this
    if (head.cId !== tool.cId) return false
    const held = panel.my?.getBuff(sure)
    if (!held || taking.isBusy) taking.begin(head, () => screens.tellSuccess(tr(tool.taken)))
    else screens.tooltip(tr(tool.held, { time: Math.max(0, (held.duration ?? 0) - serverNow()) }))
    return true
  }
}
