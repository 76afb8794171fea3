import { type ModuleSwitch, ModuleSwitchId } from '../../game/shared/moduleSwitches'
import { isOwnAccount } from './ownAccounts'
import type { Player } from './player'

const open = new Set<ModuleSwitch>()

/**
 * Says which modules come into the game with a feature; called once, where the feature's file is loaded. Buttons of what
 * nobody opens stay hidden. A new module takes the next place in `ModuleSwitchId`.
 */
export function opens(...modules: ModuleSwitch[]): void {
  for (const name of modules) open.add(name)
}

/** What only publishers want to know of their players. */
const askedByPublishers: ModuleSwitch[] = ['verify', 'bindAccount', 'question']

const places = Object.entries(ModuleSwitchId) as [ModuleSwitch, number][]

/** The closed modules, as the player's record tells them: "1" at their places, counted from the text's end. */
export function closedModules({ account }: Player): string {
  const states = Array(1 + Math.max(...places.map(([, place]) => place))).fill(0)
  for (const [name, place] of places)
    if (!open.has(name) || (isOwnAccount(account) && askedByPublishers.includes(name))) states[place] = 1
  return states.reverse().join('')
}
