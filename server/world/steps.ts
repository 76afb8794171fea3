import type { GrowthStep } from '../../game/shared/growth/steps'
import { Refusal, Status } from '../refusal'
import { take } from './holdings'
import type { Player } from './player'

/** What keeps a player from the next step of something, whatever it costs. */
export function whyNot({ i }: Player, step: GrowthStep | undefined): Refusal | undefined {
  if (!step) return new Refusal(Status.failed, '已达到最高等级')
  if (step.needsSect && !i.group) return new Refusal(Status.failed, '请先加入门派')
  return i.lv < step.lv ? new Refusal(Status.levelLack, '人物等级不足') : undefined
}

/** Takes what the step costs, or refuses with the reason why it cannot be taken. */
export function pay(player: Player, step: GrowthStep | undefined): void {
  const refusal = whyNot(player, step)
  if (refusal) throw refusal
  for (const { propId, num } of step!.costs) take(player, propId, num)
}
