import { FightHeadType } from '../../game/shared/fight'
import { type Quest, TaskType } from '../../game/shared/world/quests'
import { isAlive, isBoss, isCommon, isPerson } from '../fight/fighters'
import { mapOf } from '../fight/maps'
import type { Fighter } from '../fight/place'
import type { Scene } from '../fight/scene'
import type { GrowthTest } from './growth'
import { passTime } from './index'
import { isVisit, visit } from './visits'

const { Alien_Monster, PickMonster } = FightHeadType
/** Nobody fights for longer. */
const PATIENCE = 600
/** So long the fallen lie there. */
const DEAD = 15
/** Here everybody first puts on what lies there against the cold. */
const COLD = 3501

/** Goes where quests lead, and does there what the screen offers. Whoever falls may try again. */
export class Wanderer {
  deaths = 0
  /** He gives up then. */
  mostDeaths = Number.POSITIVE_INFINITY

  constructor(
    private readonly game: GrowthTest,
    /** Time goes by for everybody. */
    private readonly pass = (seconds: number) => passTime(game.test, seconds, 0.5),
  ) {}

  private get record() {
    return this.game.player.i
  }

  /** What has to succeed. */
  async ask(route: string, params: object): Promise<Record<string, any>> {
    const reply = await this.game.ask(route, params)
    if (reply.s) throw new Error(`quest ${this.record.mainTask.id}, ${route}: ${JSON.stringify(reply)}`)
    return reply
  }

  /** Answers whether it is done. */
  async do(quest: Quest): Promise<boolean> {
    const { id, missionId, type, bossId, value, value1 } = quest
    const wanted = String(bossId).split(',').map(Number)
    const isFight = type === TaskType.RunTime5 || type === TaskType.ClickToFight8
    if (isVisit(quest)) await visit(this.game, quest)
    else
      while (this.record.mainTask.do < value) {
        const scene = await this.enter(missionId)
        if (!scene || this.deaths >= this.mostDeaths) return false
        if (isFight) await this.fell(scene, ({ cId = 0 }) => wanted.includes(cId))
        else await this.ask(value1 === 'yanbing' ? 'ach.c' : 'tk.e', { cId: id })
      }
    return true
  }

  private async enter(missionId: number): Promise<Scene | undefined> {
    const isInside = missionId % 100 > 1
    // What is shut opens when the boss outside has fallen.
    while (isInside && (await this.game.ask('m.a', { cId: missionId })).s) {
      const outside = await this.enter(missionId - 1)
      if (!outside || this.deaths >= this.mostDeaths) return undefined
      await this.fell(outside, isBoss)
    }
    if (!isInside) await this.ask('m.a', { cId: missionId })
    if (missionId === COLD) await this.ask('m.d', { cId: missionId, id: -1 })
    return this.game.test.server.host.fights.find(mapOf(missionId, this.record.sId).key)
  }

  /** Fights until one of them lies there, or the player himself. */
  private async fell(scene: Scene, isWanted: (one: Fighter) => boolean): Promise<void> {
    const me = scene.get(this.record.uId)!
    for (let left = PATIENCE; left > 0; left -= 0.5) {
      const others = scene.all().filter((one) => !one.player && isAlive(one))
      const opponent = others.find(isWanted)
      if (!opponent) await this.search(scene, others)
      else if (!me.target) await this.attack(scene, opponent, left > PATIENCE / 2 ? others : [])
      this.pass(0.5)
      if (opponent && !isAlive(opponent)) return
      if (isAlive(me)) continue
      this.deaths++
      this.pass(DEAD)
      return
    }
    throw new Error(`nobody falls in ${scene.place.cId}`)
  }

  /**
   * Those beside a master protect him or make him stronger, so they come first. When they are back too soon, and so not
   * named any more, he is met himself, or in the one that he hides in.
   */
  private async attack(scene: Scene, opponent: Fighter, others: Fighter[]): Promise<void> {
    const { cId } = scene.place
    const helpers = others.filter((one) => !isCommon(one) && !isBoss(one) && !isPerson(one))
    for (const id of [...(isBoss(opponent) ? helpers : []).map(({ id }) => id), opponent.id, opponent.isBuff])
      if (id && !(await this.game.ask('m.d', { cId, id })).s) return
  }

  /** He hides in something, or behind a face. */
  private async search(scene: Scene, others: Fighter[]): Promise<void> {
    const { cId } = scene.place
    const hideout = others.find(({ type }) => type === Alien_Monster || type === PickMonster)
    if (!hideout) return
    await this.game.ask('m.d', { cId, id: hideout.id })
    this.pass(3)
    await this.game.ask('m.d', { cId, id: -1 })
  }
}
