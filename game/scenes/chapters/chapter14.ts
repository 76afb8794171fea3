/*
 * Places a smith inside the level who speaks every three seconds while the sword stands, and has
 * other words when it falls. The smith is a villager added to the list of people, and canFightNpc
 * keeps him out of fights by his id.
 */
import { tr } from '../../../framework/data/locale'
import { setInterval } from '../../../framework/runtime/timers'
import type { Fighter } from '../../battle/fighter'
import { screens } from '../../core/session/screens'
import type { FighterId } from '../../shared/fight'
import { ChapterPanel, isStanding, villager } from './chapterPanel'

const sword = 178
const smith = 20005
const smithId = 'npc_ouyezi'

/** A young sword protects the keeper of its pool; the old smith knows what to do. */
export class ChapterPanel14 extends ChapterPanel {
  override onReady(): void {
    super.onReady()
    // Runs from the start, outside the level too, so npcTalk checks the state each time.
    setInterval(() => this.npcTalk(), null, 3000, this.disposeArr)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    if (this.isIn) people.push(villager(smithId, smith))
    return people
  }

  override canFightNpc(id: FighterId): boolean {
    return id !== smithId
  }

  npcTalk(): void {
    if (this.isIn && isStanding(this.head(sword))) this.sayAs(smith, 'main@zlsTip2')
  }

  override fell(cId: number): void {
    if (cId !== sword) return
    screens.tellSuccess(tr('main@zlsTip1'))
    this.sayAs(smith, 'main@zlsTip3')
  }
}
