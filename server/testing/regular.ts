import { DuelKind } from '../../game/shared/arena'
import type { Quest } from '../../game/shared/world/quests'
import { beginSevenDays } from '../features/sevenDays'
import { isAlive, isBoss } from '../fight/fighters'
import { dailyPlace } from '../fight/trials/daily'
import { bossesFor, offers, steps } from './dayOffers'
import type { GrowthTest } from './growth'
import { Newcomer } from './newcomer'
import { Wanderer } from './wanderer'

const HOUR = 60
const MOST_DEATHS = 2
/** Seconds after which he leaves a boss alone. */
const PATIENCE = 200
/** Duels here, and with those of other servers. */
const ladders = [
  { name: 'arena', finds: 'nar.b', skips: 'nar.f' },
  { name: 'crossArena', finds: 'ac.caa', skips: 'ac.cad' },
]

/**
 * Somebody who comes back every day, and knows by now how masters hide, who protects them, and what power they take. An
 * hour belongs to quests and fights, the rest of his day to whatever else the game offers for nothing.
 */
export class Regular extends Newcomer {
  private readonly way: Wanderer

  constructor(game: GrowthTest) {
    super(game)
    // Test games begin with players who are no newcomers any more.
    beginSevenDays(game.player)
    this.way = new Wanderer(game, (seconds) => this.pass(seconds))
  }

  /** A whole day, all by requests. */
  async live(): Promise<void> {
    await this.takeAll()
    await this.goOut()
    await this.takeAll()
  }

  /** His hour, and the trials that wait each day. */
  async goOut(): Promise<void> {
    await this.play(this.minute + HOUR)
    await this.climb()
    await this.meetBosses()
    await this.duel()
  }

  protected override dares({ power = 0 }: Quest): boolean {
    return this.record.fp >= power
  }

  protected override async fightFor(quest: Quest): Promise<boolean> {
    this.way.mostDeaths = this.way.deaths + MOST_DEATHS
    return this.way.do(quest)
  }

  private async takeAll(): Promise<void> {
    for (const [route, choices, most = 1] of [...offers, ...steps])
      for (const params of choices(this.game.player))
        for (let times = 0; times < most && !(await this.game.ask(route, params)).s; times++);
    await this.grow()
  }

  /** Up the tower, until its keeper is stronger. */
  private async climb(): Promise<void> {
    const { tower } = this.game.player
    for (let before = -1; before < tower.f; ) {
      before = tower.f
      await this.game.ask('dy.d', { cId: before + 1 })
    }
  }

  /** The greatest one of each kind that he may meet. */
  private async meetBosses(): Promise<void> {
    const { player, test } = this.game
    for (const id of bossesFor(player)) {
      const place = { name: 'dailyFb', cId: id }
      if ((await this.game.ask('m.a', place)).s) continue
      const scene = test.server.host.fights.find(dailyPlace(id, player.i.sId).key)!
      const [me, boss] = [scene.get(player.i.uId)!, scene.all().find(isBoss)!]
      await this.game.ask('m.d', { ...place, id: boss.id })
      for (let left = PATIENCE; left > 0 && isAlive(me) && isAlive(boss); left--) this.pass(1)
    }
  }

  /** As long as it costs nothing. */
  private async duel(): Promise<void> {
    const { game } = this
    for (const { name, finds, skips } of ladders) {
      const place = { name, cId: game.player.i.uId }
      const find = () => game.ask(finds, { type: DuelKind.free })
      for (let rival = await find(); !rival.s; rival = await find()) {
        await game.ask('m.a', { ...place, tId: rival.tId, fType: DuelKind.free })
        await game.ask(skips, place)
      }
    }
  }
}
