/*
 * Reads the main road's current quest from the user's record and the quest table, and answers how
 * far the player has come along the road. The record gives the id, the table its row, and the
 * shared quest model works with both through the getters here. When no row matches the id, `c` is
 * undefined and the quest no longer counts as running.
 */
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { getUserField } from '../../core/player/userField'
import type { AwardRow } from '../../shared/tables'
import type { UserRecord } from '../../shared/userRecord'
import type { Quest } from '../../shared/world/quests'
import type { Speaker } from './dialogue'
import { namedSpeaker, QuestModel, sectSpeaker } from './questModel'

/** The quest of the main road. After the last one there is none. */
export class MainTaskModel extends QuestModel<Quest> {
  static get i(): MainTaskModel {
    return singleton(MainTaskModel)
  }

  static getCurrent(): MainTaskModel {
    return MainTaskModel.i
  }

  constructor() {
    super('main')
  }

  get p(): UserRecord['mainTask'] | undefined {
    return getUserField('mainTask')
  }

  get c(): Quest | undefined {
    return getConfig<Quest | null>('main_task_json', this.id) ?? undefined
  }

  get id(): number {
    return this.p?.id ?? 0
  }

  get do(): number {
    return this.progress
  }

  get pg(): number {
    return this.p?.pg ?? 0
  }

  get awards(): readonly AwardRow[] {
    return this.c?.awards ?? []
  }

  get isRunning(): boolean {
    return !!this.c
  }

  isTaskDone(id: number): boolean {
    // Relies on ids that grow along the road: at quest 7, quest 5 is done, 8 is not, and 7 itself
    // depends on `isDone`.
    return this.id > id || (this.id === id && this.isDone)
  }

  isCurrent(id: number): boolean {
    return this.id === id && !this.isDone
  }

  get questId(): number {
    // Unlike `id`, this is 0 once the id has no row.
    return this.c ? this.id : 0
  }

  protected get count(): number {
    return this.p?.do ?? 0
  }

  protected override findSpeaker(row: Quest): Speaker | null {
    // A speaker found through the sect goes before one named by the row.
    return sectSpeaker(row) ?? namedSpeaker(row)
  }

  protected override leadOn(): void {
    put('ggoto_end')
    super.leadOn()
  }
}
