import type { FightHeadType } from '../../../game/shared/fight'
import type { Spawn } from '../../../game/shared/world/chapters'
import { Refusal, Status } from '../../refusal'
import { isAlive, isBoss } from '../fighters'
import type { Fighter, LevelScene, SceneScript } from '../place'

export const bossOf = (scene: LevelScene): Fighter | undefined => scene.all().find(isBoss)

/** Those of a kind who still stand. */
export const standing = (scene: LevelScene, type: FightHeadType): Fighter[] =>
  scene.all().filter((one) => one.type === type && isAlive(one))

/** Who of a kind belongs here from the start. */
export const spawnsOf = ({ place }: LevelScene, type: FightHeadType): Spawn[] =>
  place.spawns.filter((spawn): spawn is Spawn => 'kind' in spawn && spawn.kind === type)

/** The boss, for what can be done only while he lives. */
export function livingBoss(scene: LevelScene): Fighter {
  const boss = bossOf(scene)
  return boss && isAlive(boss) ? boss : refuse('首领不在')
}

export function refuse(text: string): never {
  throw new Refusal(Status.failed, text)
}

export const hasBuff = (scene: LevelScene, { buffs }: Fighter, buff: number): boolean =>
  !!buffs?.some(({ id, duration = 0 }) => id === buff && duration > scene.now)

/** Until when something runs that is told by a fighter's `timeSpot`. */
export const isRunning = (scene: LevelScene, { timeSpot = 0 }: Fighter): boolean => timeSpot > scene.now

/** Several rules in one place; what players do there is answered by the first that knows it. */
export function join(...scripts: SceneScript[]): SceneScript {
  const each = <Name extends 'wake' | 'came' | 'left' | 'chosen' | 'struck' | 'fell'>(name: Name) => {
    const hooks = scripts.flatMap((script) => script[name] ?? []) as ((...args: unknown[]) => unknown)[]
    const all = (...args: unknown[]) => hooks.map((hook) => hook(...args)).find(Boolean)
    return hooks.length ? { [name]: all } : {}
  }
  return {
    ...Object.assign({}, ...scripts),
    ...each('wake'),
    ...each('came'),
    ...each('left'),
    ...each('chosen'),
    ...each('struck'),
    ...each('fell'),
    steps: Object.assign({}, ...scripts.map(({ steps }) => steps)),
  }
}
