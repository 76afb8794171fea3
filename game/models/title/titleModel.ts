import { cache } from '../../../framework/data/cache'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { on } from '../../../framework/runtime/events'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { getBlock, recordsIn } from '../../core/net/getBlock'
import { OpenModule } from '../../core/openers/openModule'
import { getGameSetValue } from '../../core/player/gameSet'
import { getPositionRow } from '../../core/player/sectPosition'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import type { RewardEntry } from '../../core/types/records'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { TitleRecord } from '../../shared/growth/holdings'
import type { TitleRow } from '../../shared/growth/rows/honours'
import { parsePrizes } from '../../shared/prizes'
import { tableRows } from '../tableRows'

/** Titles that come with a position in the sect. */
const SECT = 1

/** A title: some come with a position in the sect, others with a collection of things. */
export class TitleModel extends BaseModel<TitleRecord | null, TitleRow | null> {
  static readonly info = new ModelInfo('Title.getList', 'cId', 'cId as id', ['groupId'], 'l', (id) =>
    tableRows.row('title_new', id),
  )

  static getById(id: number): TitleModel | null {
    return DataCenter.get(TitleModel, 'id', id)
  }

  static getList(): TitleModel[] {
    return DataCenter.getList(TitleModel).filter(({ show }) => show)
  }

  get cId(): number {
    return this.c?.id ?? 0
  }

  get groupId(): number {
    return this.c?.groupId ?? 0
  }

  get name(): string {
    return this.c?.title ?? ''
  }

  get desc(): string {
    return this.c?.desc ?? ''
  }

  /** Of the sect's titles only that of the player's own position. */
  get show(): boolean {
    return this.groupId !== SECT || getPositionRow()?.title === this.cId
  }

  get use(): boolean {
    return this.p?.use === 1
  }

  get has(): number {
    return this.p?.get ?? 0
  }

  /** The things that have to be collected, as texts, and those that are there already. */
  get need(): string[] {
    return this.c?.need ? String(this.c.need).split('~') : []
  }

  get needGot(): number[] {
    return this.p?.need ?? []
  }

  /** The title itself first. */
  get awards(): RewardEntry[] {
    const awards = [{ propId: this.cId, num: 1 }, ...parsePrizes(this.c?.reward ?? '')]
    return awards.map((award) => ({ ...award, ...(this.has && { isGet: true }) }))
  }

  /** Obtained and not looked at yet. */
  get isRed(): boolean {
    return this.groupId !== SECT && !!this.has && !getGameSetValue(`title|${this.cId}`)
  }
}
DataCenter.injectionModel(TitleModel)
registerGlobal('TitleModel', TitleModel)

/** How many things of each title were there before a change; nothing is noted until the player is in the game. */
let isWatching = false
let collected = new Map<number, number>()

const records = () => recordsIn(getBlock('Title.getList')?.l)
const countOf = ({ need }: TitleRecord) => need?.length ?? 0

on('game_inited', () => {
  isWatching = true
})
onSessionEnd(() => {
  isWatching = false
})
cache.onBeforeChange('Title.getList', () => {
  collected = new Map(records().map((title) => [title.cId, countOf(title)]))
})
cache.onChange('Title.getList', () => {
  if (!isWatching) return
  for (const title of records()) {
    if (countOf(title) <= (collected.get(title.cId) ?? 0)) continue
    // Such a thing comes with a quest's reward or from a boss, and those are shown first.
    laterAfterReward(`title|${title.cId}`, () => OpenModule.openTitleUnlock(title.cId, true))
  }
})
