import { chapters } from '../../game/shared/world/chapters'
import { LASTING_HEALTH } from '../../game/shared/world/lasting'
import { firstQuestOf, type Quest, quests } from '../../game/shared/world/quests'
import { isAlive, isCommon } from '../fight/fighters'
import type { Fighter } from '../fight/place'
import type { Scene } from '../fight/scene'
import { Newcomer } from './newcomer'

/**
 * Plays by the finger alone: it leads to better clothes, and whoever is too weak for his quest to what makes him stronger,
 * or to monsters of his level. He buys nothing, and opens nothing by himself.
 */
export class LedNewcomer extends Newcomer {
  protected override dares({ power = 0 }: Quest): boolean {
    return this.record.fp >= power
  }

  protected override async grow(): Promise<void> {
    const { lv, mainTask } = this.record
    const quest = quests.find(({ id }) => id === mainTask.id)!
    if (lv >= 4) await this.step('e.a', { cId: 0 })
    if (this.dares(quest)) return
    await this.step('cdn.a', { pos: 'all' })
    while (lv >= 7 && (await this.step('e.d', { pos: this.weakestPosition() })));
    while (lv >= 10 && (await this.step('u.v')));
  }

  protected override async hunt(): Promise<void> {
    const { lv, mainTask } = this.record
    const ground = chapters.findLast((chapter) => chapter.lv <= lv && firstQuestOf(chapter.g) <= mainTask.id)!
    await this.huntIn(ground, (one) => isCommon(one) && isAlive(one) && !one.belongId)
  }

  /** Badly hurt he is led out, and comes in again with full health. */
  protected override async fight(scene: Scene, opponent: Fighter): Promise<boolean> {
    const { cId } = scene.place
    const me = scene.get(this.record.uId)
    if (!me || me.hp >= LASTING_HEALTH * me.maxHp) return super.fight(scene, opponent)
    await this.game.ask('m.b', { cId })
    const again = await this.enter(cId)
    return !!again && super.fight(again, again.get(opponent.id) ?? opponent)
  }
}
