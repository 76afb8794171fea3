import type { Quest } from '../../game/shared/world/quests'
import type { GrowthTest } from '../../server/testing/growth'
import { Newcomer } from '../../server/testing/newcomer'
import { Wanderer } from '../../server/testing/wanderer'

const MOST_DEATHS = 2

/** Somebody who plays on after the first hours, and knows by now how masters hide and who protects them. */
export class Regular extends Newcomer {
  private readonly way: Wanderer

  constructor(game: GrowthTest) {
    super(game)
    this.way = new Wanderer(game, (seconds) => this.pass(seconds))
  }

  protected override async fightFor(quest: Quest): Promise<boolean> {
    this.way.mostDeaths = this.way.deaths + MOST_DEATHS
    return this.way.do(quest)
  }
}
