import { getUserField } from '../../core/player/userField'
import { registerGlobal } from '../../core/util/registerGlobal'
import { cardFactor } from '../../shared/growth/cards'
import type { HeadIconRow } from '../../shared/growth/rows/honours'
import type { SkillMasterRow } from '../../shared/growth/rows/skill'
import { type AttributeKey, percentOf } from '../../shared/power'
import { tableRows } from '../tableRows'
import { getWuxueMasterLv, NewWuxueModel } from './newWuxueModel'

const rowOf = (lv: number) => tableRows.row('skill_master', lv)

/** The mastery of the martial arts, which rises once all six have come far enough. */
export class WuxueMasterModel {
  /** Arts that were ready for the next tier when `before` was called. */
  private ready = -1

  get lv(): number {
    return getWuxueMasterLv()
  }

  /** What the mastery makes of an attribute: 1.04 is four percent more. */
  getAdd(key: AttributeKey, lv?: number): number {
    return cardFactor(key, lv || this.lv, tableRows)
  }

  headIcon(): Partial<HeadIconRow> {
    return headIconOf(this.lv)
  }

  getLastHeadIcon(): Partial<HeadIconRow> {
    return headIconOf(this.lastLv)
  }

  getPropertys(): { key: AttributeKey; num: number }[] {
    return propertiesOf(this.lv)
  }

  getLastPropertys(): { key: AttributeKey; num: number }[] {
    return propertiesOf(this.lastLv)
  }

  isMaxLv(): boolean {
    return !rowOf(this.lv + 1)
  }

  progress(): { c: SkillMasterRow | undefined; has: number; need: number } {
    const next = rowOf(this.lv + 1)
    const cards = NewWuxueModel.getList()
    const has = next ? cards.filter(({ lv }) => lv >= next.cardLv).length : 0
    return { c: next, has, need: cards.length }
  }

  canLvUp(): boolean {
    const { c: next, has, need } = this.progress()
    return !!next && has >= need && getUserField('lv') >= next.lvLimit
  }

  /** The tiers reached, and the next. */
  previewList(): SkillMasterRow[] {
    const tiers = Array.from({ length: this.lv + 1 }, (_, at) => rowOf(at + 1))
    return tiers.filter((row) => row !== undefined)
  }

  /** Notes how far the arts are, for `check` to tell whether one more is ready since. */
  before(): void {
    this.ready = this.progress().has
  }

  check(): boolean {
    return this.progress().has > this.ready
  }

  private get lastLv(): number {
    return Math.max(1, this.lv - 1)
  }
}
registerGlobal('WuxueMasterModel', WuxueMasterModel)

function headIconOf(lv: number): Partial<HeadIconRow> {
  return tableRows.row('headicon', rowOf(lv)?.awards ?? 0) ?? {}
}

/** In hundredths of a percent. */
function propertiesOf(lv: number): { key: AttributeKey; num: number }[] {
  return (['atk', 'def', 'hp'] as const).map((key) => ({ key, num: 100 * percentOf(key, rowOf(lv)) }))
}
