import { getConfig } from '../../framework/data/tables'
import { getUserField } from '../core/player/userField'
import type { SystemPreviewRow } from '../shared/tables'

/** A function of the game that the main quests open, and the reward for having got there. */
export class SystemPreviewModel {
  /** In the order in which they open. */
  static getList(): SystemPreviewModel[] {
    const rows = Object.values(getConfig('system_preview_json') ?? {})
    return rows
      .filter(({ order }) => order)
      .sort((a, b) => a.order - b.order)
      .map((row) => new SystemPreviewModel(row))
  }

  static get(id: number): SystemPreviewModel | undefined {
    return SystemPreviewModel.getList().find(({ c }) => c.id === id)
  }

  private constructor(readonly c: SystemPreviewRow) {}

  get hasGetAward(): boolean {
    return !!getUserField('moAwds')?.includes(this.c.id)
  }

  get isLock(): boolean {
    return this.c.condition !== 'taskId' || getUserField('mainTask')?.id < Math.trunc(Number(this.c.value))
  }

  get sort(): number {
    return this.c.order
  }
}
