import { UI } from '../../../framework/ui/ui'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightHeadType, type FightRole, type FightSnapshot } from '../../shared/fight'
import { findLevel } from '../../shared/world/chapters'
import { WorldBossMapDelegate } from '../../world/delegates/missionMapDelegate'
import type { ChapterPanel } from './chapterPanel'
import { showMainFightPanel } from './index'

/** A map without a server: it notes what was asked, and answers as the test wants. */
export class TestMap extends WorldBossMapDelegate {
  readonly asked: number[] = []
  answer: (id: number) => any = () => ({})
  /** What changes of those who stand there from the start, by their rows. */
  changes: Record<number, Partial<FightRole>> = {}

  override selectTarget = async (id: number) => {
    this.asked.push(id)
    return this.answer(id)
  }
  override reconnect = async () => this.snapshot()
  override leave = async () => ({ cd: 0 })

  snapshot(): FightSnapshot {
    let id = 0
    const ms = findLevel(this.cId)!.level.spawns.flatMap(({ cId, kind: type, count = 1 }) =>
      Array.from(
        { length: count },
        (): FightRole => ({ id: ++id, cId, type, hp: 100, maxHp: 100, target: 0, ...this.changes[cId] }),
      ),
    )
    const own = { id: 5, uId: 5, type: FightHeadType.Player, hp: 100, maxHp: 100, lv: 60, group: 2 }
    return { ps: [{ ...own, id: 1005 }], ms, scene: this.sceneId() }
  }
}

/** Opens a chapter at one of its levels. */
export function openChapter<Panel extends ChapterPanel>(cId: number, map = new TestMap()) {
  map.cId = cId
  showMainFightPanel(map.groupId, map.snapshot(), map)
  const panel = UI.getUIComponent('FightPanel') as unknown as Panel
  const role = (id: number): Fighter => panel.record(id)!
  return {
    panel,
    map,
    role,
    sceneId: map.sceneId(),
    /** The server tells of several changes of somebody at once, or of one by one. */
    several: (id: number, fields: Partial<FightRole>) =>
      panel.onMonsterPropertyChange2({
        sceneId: map.sceneId(),
        change: { role: [{ id: role(id).id, ...fields }] },
      }),
    one: (id: number, fields: Partial<FightRole>) =>
      panel.onMonsterPropertyChange({ sceneId: map.sceneId(), id: role(id).id, ...fields }),
    tap(head: FightHeadBase | undefined) {
      return panel.selectTarget(head!.id, map.sceneId(), head!.getUserInfo, head)
    },
  }
}
