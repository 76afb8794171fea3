import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { FunKey } from '../../shared/funKey'
import type { GroupTaskRow } from '../../shared/growth/rows/groupTask'
import { SERIES_DONE, SERIES_DRAW, seriesAwards, seriesAwardsId } from '../../shared/growth/sectSeries'
import type { AwardRow } from '../../shared/tables'
import type { UserRecord } from '../../shared/userRecord'
import { getTrainIncome } from '../newWuxue/trainIncome'
import { QuestModel } from './questModel'

/** The sect gives its quests in a series each day. */
export class GroupTaskModel extends QuestModel<GroupTaskRow> {
  static get i(): GroupTaskModel {
    return singleton(GroupTaskModel)
  }

  /** Nothing for players without a sect, and before its quests are open. */
  static getCurrent(): GroupTaskModel | undefined {
    const { group, groupTask } = getUserField() ?? {}
    const has = group && groupTask && FunUnlockManager.i.isOpen(FunKey.groupTask)
    return has ? GroupTaskModel.i : undefined
  }

  constructor() {
    super('group')
  }

  get p(): UserRecord['groupTask'] | undefined {
    return getUserField('groupTask')
  }

  get c(): GroupTaskRow | undefined {
    return getConfig('group_task_json', this.cId) ?? undefined
  }

  get cId(): number {
    return this.p?.cId ?? 0
  }

  get num(): number {
    return this.progress
  }

  get pg(): number {
    return this.p?.pg ?? 0
  }

  get award(): number {
    return this.p?.award ?? 0
  }

  /** Place in the day's series: 0 before it was taken, `SERIES_DONE` when all is done. */
  get index(): number {
    return this.p?.index ?? 0
  }

  /** Only the last of a chain pays; the lottery keeps its own to itself. */
  get awards(): readonly AwardRow[] {
    return this.c?.nextId === 0 && this.cId !== SERIES_DRAW ? this.showAwards : []
  }

  get showAwards(): AwardRow[] {
    const row = getConfig('group_task_awards_json', seriesAwardsId(this.index))
    return row ? seriesAwards(row, getTrainIncome(1)) : []
  }

  get isRunning(): boolean {
    return !!this.c && this.index !== 0 && this.index !== SERIES_DONE && !!GroupTaskModel.getCurrent()
  }

  override get maxNum(): number {
    return this.c ? super.maxNum : 0
  }

  get questId(): number {
    return this.cId
  }

  protected get count(): number {
    return this.p?.num ?? 0
  }
}
