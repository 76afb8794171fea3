import { FightPushType, type FightRole, FightRoleAction } from '../../game/shared/fight'
import type { Spawn } from '../../game/shared/world/chapters'
import type { World } from '../world/world'
import { isAlive, playerFighter } from './fighters'
import type { Fighter } from './place'
import { sendAway } from './residents'
import type { Scene } from './scene'
import { fillPower } from './skills'
import { hit } from './step'
import { aimAt } from './targets'
import { roleIn } from './view'

/** What a test makes happen in the scene that a player is in. */
export interface FightCommand {
  uId: number
  /** Whom it is about, by his own number or that of his table row; without it the player himself. */
  who?: number
  /** Any fields of what clients are shown of him. `hp` 0 kills, more of it revives. */
  set?: Partial<FightRole>
  /** Ready for an ultimate. */
  power?: true
  /** He attacks this fighter, with so many blows at once. */
  attack?: number
  blows?: number
  /** More fighters, such as twenty monsters. */
  add?: Spawn[]
  /** A player who comes without a client, and one who goes. */
  enter?: number
  leave?: true
  /** Runs a step of the place's script. */
  step?: string
}

export function runCommand(scene: Scene, command: FightCommand, world: World): void {
  const { who = command.uId, set, attack, blows = 0, add, enter, leave, step } = command
  const fighter = scene.get(who) ?? scene.find(who)
  if (!fighter) throw new Error(`no fighter ${who}`)
  if (set) change(scene, fighter, set)
  if (command.power) fillPower(scene, fighter)
  const target = attack && scene.get(attack)
  if (target) {
    aimAt(scene, fighter, target)
    for (let n = 0; n < blows && isAlive(target); n++) hit(scene, [scene.aim(fighter, target)])
  }
  if (add) scene.add(...add)
  const player = enter && world.players.get(enter)
  if (player) {
    const [guest] = scene.bring(playerFighter(world, player, scene.place))
    scene.news.add(FightPushType.role, { action: FightRoleAction.enter, role: roleIn(scene, guest!) })
  }
  if (leave) sendAway(scene, fighter.id)
  if (step) scene.run(step)
}

function change(scene: Scene, fighter: Fighter, { hp, ...fields }: Partial<FightRole>): void {
  if (Object.keys(fields).length) scene.change(fighter, fields)
  if (hp === undefined) return
  // Else he would recover at once.
  fighter.own.busyAt = scene.ms
  if (hp > 0 && !isAlive(fighter)) scene.revive(fighter)
  if (hp > 0) {
    const maxHp = Math.max(hp, fighter.maxHp)
    fighter.own.body = { ...fighter.own.body, hp: maxHp }
    scene.change(fighter, { hp, maxHp })
  } else hit(scene, [{ by: null, on: fighter, damage: fighter.hp }])
}
