import type { Player } from './player'
import type { World } from './world'

/** Nothing while no such event is to come. */
type Plan = (world: World, player: Player) => object | undefined

const plans = new Map<string, Plan>()

/**
 * Says what players are told of a large event before it comes; called once, beside the feature's routes. What is a round
 * of an activity stands in their list already.
 */
export function isPlanned(name: string, plan: Plan): void {
  plans.set(name, plan)
}

/** The large events to come, as a player's own area has them. */
export function scheduleOf(world: World, player: Player): Record<string, unknown> {
  const planned = [...plans].map(([name, plan]) => [name, plan(world, player)])
  return { ...Object.fromEntries(planned), ...world.schedule }
}
