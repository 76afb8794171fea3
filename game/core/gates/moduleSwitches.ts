import { type ModuleSwitch, ModuleSwitchId } from '../../shared/moduleSwitches'
import { type Refusal, RefuseKind, type SwitchName } from '../const/switches'
import { getUserField } from '../player/userField'

/** What the server says in the player's record: modules that are off for everybody, and what this player is barred from. */

/** Modules that are not named, or lie beyond the record's text, are on. */
export function isModuleOff(name: ModuleSwitch | SwitchName): boolean {
  const place = Object.hasOwn(ModuleSwitchId, name) ? ModuleSwitchId[name as ModuleSwitch] : undefined
  const states = getUserField('moduleOff')
  return place !== undefined && typeof states === 'string' && states.at(-1 - place) === '1'
}

/** The word may be wider than the 32 bits that bit operations see. */
export function isRefused(kind: Refusal): boolean {
  const word = getUserField('refuse') ?? 0
  return Math.floor(word / 2 ** RefuseKind[kind]) % 2 === 1
}

/** Server seconds; 0 when no end is known, -1 when there is none. */
export function getRefuseEnd(kind: Refusal): number {
  return getUserField('refuseEnd')?.[RefuseKind[kind]] ?? 0
}
