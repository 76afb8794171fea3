import type { DisplayObject } from '../../../engine/display/displayObject'
import { put } from '../../../framework/runtime/events'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import type { FightChangePush } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A guide takes back the target that it let the player choose. */
    un_select_target: true
  }
}

const stones = [2039, 2040, 2041]
const isStone = (cId: number | undefined) => stones.includes(Number(cId))
const choice = 'guide_select_fighter'

/** Newcomers try their hand at the stones of this place. */
export class ChapterPanel3 extends ChapterPanel {
  override onReady(): void {
    super.onReady()
    this.on('un_select_target', this.unselectTarget, this)
  }

  override getComp(name: string | DisplayObject): string | DisplayObject {
    const stone = name === choice && this.monsterList.find(({ cId }) => isStone(cId))
    if (!stone) return super.getComp(name)
    this._isGuide = true
    return stone.clickComp
  }

  /** A stone never has to be waited for. */
  override onMonsterPropertyChange(change: FightChangePush): boolean {
    const role = this._data.ms.find(({ id }) => id === change.id)
    return super.onMonsterPropertyChange(isStone(role?.cId) ? { ...change, nextTime: 0 } : change)
  }

  override meet(head: FightHeadBase): boolean {
    // The step is done as soon as the stone is tapped, and the tap counts all the same.
    if (isStone(head.cId)) put('btn_click', { name: choice })
    return false
  }

  unselectTarget(): void {
    void this.selectTarget(-1, this._delegate.sceneId())
  }
}
