import { afterEach, expect, test, vi } from 'vitest'
import { FightHeadType } from '../../game/shared/fight'
import { type Quest, questAt, quests, TaskType } from '../../game/shared/world/quests'
import { isAlive, isBoss, isCommon, isPerson } from '../fight/fighters'
import { mapOf } from '../fight/maps'
import type { Fighter } from '../fight/place'
import type { Scene } from '../fight/scene'
import { enterGame, type GrowthTest } from './growth'
import { seeded } from './life'
import { isVisit, visit } from './visits'

afterEach(() => vi.restoreAllMocks())

const { Alien_Monster, PickMonster } = FightHeadType
/** Nobody fights for longer. */
const PATIENCE = 600
/** So long the fallen lie there. */
const DEAD = 15
/** Here everybody first puts on what lies there against the cold. */
const COLD = 3501

/** Goes where quests lead, and does there what the screen offers. Whoever falls may try again. */
class Wanderer {
  deaths = 0

  constructor(private readonly game: GrowthTest) {}

  private get record() {
    return this.game.player.i
  }

  /** What has to succeed. */
  async ask(route: string, params: object): Promise<Record<string, any>> {
    const reply = await this.game.ask(route, params)
    expect(reply, `quest ${this.record.mainTask.id}, ${route}`).toMatchObject({ s: 0 })
    return reply
  }

  private pass(seconds: number): void {
    const { clock, host } = this.game.test.server
    for (let left = seconds; left > 0; left -= 0.5) {
      clock.advance(500)
      host.goOn()
    }
  }

  async do(quest: Quest): Promise<void> {
    const { id, missionId, type, bossId, value, value1 } = quest
    if (isVisit(quest)) return visit(this.game, quest)
    const wanted = String(bossId).split(',').map(Number)
    const isFight = type === TaskType.RunTime5 || type === TaskType.ClickToFight8
    while (this.record.mainTask.do < value) {
      const scene = await this.enter(missionId)
      if (isFight) await this.fell(scene, ({ cId = 0 }) => wanted.includes(cId))
      else await this.ask(value1 === 'yanbing' ? 'ach.c' : 'tk.e', { cId: id })
    }
  }

  private async enter(missionId: number): Promise<Scene> {
    const isInside = missionId % 100 > 1
    // What is shut opens when the boss outside has fallen.
    while (isInside && (await this.game.ask('m.a', { cId: missionId })).s)
      await this.fell(await this.enter(missionId - 1), isBoss)
    if (!isInside) await this.ask('m.a', { cId: missionId })
    if (missionId === COLD) await this.ask('m.d', { cId: missionId, id: -1 })
    return this.game.test.server.host.fights.find(mapOf(missionId, this.record.sId).key)!
  }

  /** Fights until one of them lies there, or the player himself. */
  private async fell(scene: Scene, isWanted: (one: Fighter) => boolean): Promise<void> {
    const me = scene.get(this.record.uId)!
    for (let left = PATIENCE; left > 0; left -= 0.5) {
      const others = scene.all().filter((one) => !one.player && isAlive(one))
      const opponent = others.find(isWanted)
      if (!opponent) await this.search(scene, others)
      else if (!me.target) await this.attack(scene, opponent, others)
      this.pass(0.5)
      if (opponent && !isAlive(opponent)) return
      if (isAlive(me)) continue
      this.deaths++
      this.pass(DEAD)
      return
    }
    throw new Error(`nobody falls in ${scene.place.cId}`)
  }

  /** Those beside a master protect him or make him stronger, so they come first. */
  private async attack(scene: Scene, opponent: Fighter, others: Fighter[]): Promise<void> {
    const { cId } = scene.place
    const helpers = others.filter((one) => !isCommon(one) && !isBoss(one) && !isPerson(one))
    for (const { id } of [...(isBoss(opponent) ? helpers : []), opponent])
      if (!(await this.game.ask('m.d', { cId, id })).s) return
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

test('every quest of the main road can be done alone by somebody of its level, and pays', async () => {
  const dice = seeded(1)
  vi.spyOn(Math, 'random').mockImplementation(() => dice(1_000_000) / 1_000_000)
  const game = await enterGame()
  const wanderer = new Wanderer(game)
  let lv = 1
  for (const quest of quests) {
    const { mainTask } = game.player.i
    expect(mainTask).toMatchObject({ id: quest.id, do: 0 })
    while (questAt(lv + 1) <= quest.id) game.grow(++lv, { mainTask: { ...mainTask } })
    wanderer.deaths = 0
    await wanderer.do(quest)
    expect(wanderer.deaths, `falls in quest ${quest.id}`).toBeLessThan(3)
    expect((await wanderer.ask('tk.f', { cId: quest.id })).awds).toMatchObject(quest.awards)
  }
  await game.close()
})
