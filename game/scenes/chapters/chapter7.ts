import { randomItem } from '../../core/util/lists'
import { type FighterId, FightHeadType } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

const gardener = 135
const herbalist = 132
const urgent = 100

/** Two masters watch over a garden: whoever turns on somebody who was cutting down the gardeners has a word for him. */
export class ChapterPanel7 extends ChapterPanel {
  /** Who fought whom at the last look. */
  private before: ReadonlyMap<FighterId, FighterId> | null = null

  override look(): void {
    const { before, _ownerMap: now } = this
    this.before = now
    if (!before) return
    const isFromGarden = (id: FighterId) => this.getFighter(before.get(id) ?? 0)?.cId === gardener
    const angry = this.getBossHeadList().filter(({ id }) => {
      const intruder = before.get(id) === 0 && now.get(id)
      return !!intruder && this.isUser(intruder) && isFromGarden(intruder)
    })
    const speaker = randomItem(angry)
    if (!speaker) return
    if (speaker.cId === herbalist) this.say(herbalist, 'main@bhgsp_106', { res: 'map_7_171_sp_1' }, urgent)
    else this.say(speaker.cId, 'main@bhgsp_171', { dir: 1, res: 'map_7_106_sp_1' }, urgent)
  }

  override fell(_cId: number, type: FightHeadType): void {
    // Whoever comes back has forgotten everybody.
    if (type === FightHeadType.Boss) this.before = null
  }
}
