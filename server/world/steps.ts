import type { GrowthStep } from '../../game/shared/growth/steps'
import { Refusal, Status } from '../refusal'
import { take } from './holdings'
import type { Player } from './player'

/** Takes what the next step of something costs, or refuses with the reason why it cannot be taken. */
export function pay(player: Player, step: GrowthStep | undefined): void {
  if (!step) throw new Refusal(Status.failed, '已达到最高等级')
  if (step.needsSect && !player.i.group) throw new Refusal(Status.failed, '请先加入门派')
  if (player.i.lv < step.lv) throw new Refusal(Status.levelLack, '人物等级不足')
  for (const { propId, num } of step.costs) take(player, propId, num)
}
