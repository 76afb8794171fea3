import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { setInterval, setTimeout } from '../../../framework/runtime/timers'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { randomItem } from '../../core/util/lists'
import { toChineseNumber } from '../../core/view/wording'
import { RankDataCache } from '../../models/rankDataCache'
import { rankTeller } from './cityPeople'

/** Of the strongest: of all players (1) or of a sect (2). */
interface Hero {
  type: number
  rank: number
  name: string
  groupId?: number
}

const talkMs = 3000
const firstMs = 3000
const everyMs = 60_000
/** Of these two one takes the other's place in the end; players know both by one name. */
const twins: Record<number, number> = { 290: 289 }

/** What the teller of ranks calls out: which boss is back, and in between who is the strongest. */
export class RankTipHelper {
  private disposeArr: Disposable[] = []
  private view: FightPanel | null = null
  private timer: Disposable | null = null
  private _bxsdataList: Hero[] = []
  private bosses: number[] = []

  enter(view: FightPanel): void {
    this.view = view
    on('scene_boss_revive', this.updateBossInfo, this, this.disposeArr)
    on('bxs_rank_update', (force: boolean) => void this.updateBXS(force), this, this.disposeArr)
    void this.showBXSTip()
  }

  exit(): void {
    this.disposeArr = dispose(this.disposeArr)
    this.view = this.timer = null
    this.bosses = []
    // Whoever comes back finds nobody speaking.
    setSessionValue('boss_sp', 0)
    setSessionValue('rank_tip', 0)
  }

  async updateBXS(force: boolean): Promise<void> {
    const { l } = await RankDataCache.getData('mixFp', { channel: 1 }, 'r.a', force)
    this._bxsdataList = (l ?? []) as unknown as Hero[]
  }

  async showBXSTip(): Promise<void> {
    await this.updateBXS(false)
    if (!this.view || this.timer || !this._bxsdataList.length) return
    this.timer = this.later(() => {
      const tick = () => {
        if (getSessionValue('boss_sp') || this.bosses.length) setSessionValue('rank_tip', 1)
        else this.rankTip()
      }
      this.disposeArr.push(setInterval(tick, null, everyMs))
      tick()
    }, firstMs)
  }

  rankTip(): void {
    setSessionValue('rank_tip', 0)
    const hero = randomItem(this._bxsdataList)
    if (!hero) return
    const { type, rank, name, groupId = 0 } = hero
    if (type === 1) this.say('main@bxsTop10', { 0: toChineseNumber(rank), 1: name })
    else if (type === 2) {
      const sect = getConfig('group_json', groupId)?.group ?? ''
      this.say('main@bxsGroupTop', { 0: tr(sect), 1: name })
    }
  }

  updateBossInfo(boss: number): void {
    this.bosses.push(boss)
    if (!getSessionValue('boss_sp')) this.tellBoss()
  }

  private tellBoss(): void {
    const id = this.bosses.shift()
    const boss = id && getConfig('monster_json', twins[id] ?? id)
    if (!boss || !this.say('main@bossRevive', { name: tr(boss.name) }, 'remind')) return
    setSessionValue('boss_sp', 1)
    // By a clock of its own: whatever else he says would end the words, and with them the queue.
    this.later(() => {
      setSessionValue('boss_sp', 0)
      if (this.bosses.length) this.tellBoss()
      else if (getSessionValue('rank_tip')) this.rankTip()
    }, talkMs)
  }

  /** False when he is not there. */
  private say(text: string, params: Record<string, unknown>, side = 'right'): boolean {
    const head = this.view?.getFighterByCId(rankTeller, 'npc')
    // Names of players are no markup.
    head?.oneTalk({ foreign: tr(text, params) }, side, talkMs)
    return !!head
  }

  private later(callback: () => void, ms: number): Disposable {
    const timer = setTimeout(callback, null, ms)
    this.disposeArr.push(timer)
    return timer
  }
}
