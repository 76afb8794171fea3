import { tr } from '../../../framework/data/locale'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { tellShortage } from '../../core/items/shortage'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { registerGlobal } from '../../core/util/registerGlobal'
import { cardFactor, cardValue, SECTLESS_SKILL_MAX, SKILL_MAX } from '../../shared/growth/cards'
import { COMMON_SECT, cardId } from '../../shared/growth/ids'
import type { SkillRow, SkillTalentRow } from '../../shared/growth/rows/skill'
import { type AttributeKey, powerBy } from '../../shared/power'
import { PropId } from '../../shared/propIds'
import type { ItemRow } from '../../shared/tables'
import type { CardRecord, UserRecord } from '../../shared/userRecord'
import { getEquipTalentAdd } from '../role/equipLists'
import { tableRows } from '../tableRows'
import { fillWuxueCard, type WuxueCardView } from './wuxueCardView'

type Cards = UserRecord['cards']
type Talents = UserRecord['cardTalents']

/** Why no art can rise. */
export enum WuxueLack {
  allFull = 0,
  sect = 2,
  userLv = 3,
  cards = 5,
  someFull = 6,
}

const POSITIONS = 6
/** Quality of what lies beyond the table. */
const TOP_QUALITY = 8
/** The item that stands for martial-art cards of any kind. */
const ANY_CARD = 19999

/** The player's tier of the mastery of the arts. */
export const getWuxueMasterLv = (): number => Math.trunc(Number(getUserField('cardAc'))) || 1

const makeAll = () => Array.from({ length: POSITIONS }, (_, at) => new NewWuxueModel(at + 1))

/** The position is the hundreds digit within the sect's thousand. */
const positionOf = (itemId: number) => Math.floor((itemId % 1000) / 100)

/** One of a player's six martial arts. It reads the player's record whenever it is asked. */
export class NewWuxueModel {
  /** Values without what the mastery of the arts adds. */
  static ignoreMaster = false

  private static own: NewWuxueModel[] = []
  private static readonly others = new Map<string, NewWuxueModel[]>()

  static getList(): NewWuxueModel[] {
    if (!NewWuxueModel.own.length) NewWuxueModel.own = makeAll()
    return NewWuxueModel.own
  }

  /** Somebody else's; each view that shows them has models of its own. */
  static getOtherUserList(
    cards: Cards,
    talents: Talents,
    group: number,
    key: string,
    master: number,
  ): NewWuxueModel[] {
    const list = NewWuxueModel.others.get(key) ?? makeAll()
    NewWuxueModel.others.set(key, list)
    for (const model of list)
      Object.assign(model, { fakeCard: cards, fakeTalent: talents, fakeGroup: group, fakeMaster: master })
    return list
  }

  static forgetOthers(): void {
    NewWuxueModel.others.clear()
  }

  static get fp(): number {
    return NewWuxueModel.getList().reduce((sum, { fp }) => sum + fp, 0)
  }

  static canLvUp(): boolean {
    return NewWuxueModel.getList().some((model) => model.canLvUp())
  }

  /** Whether cards are there for any art, whatever the player's level. */
  static onekey(): boolean {
    return NewWuxueModel.getList().some((model) => {
      model.ignoreLv = true
      try {
        return model.canLvUp()
      } finally {
        model.ignoreLv = false
      }
    })
  }

  static canTalentUp(): boolean {
    return NewWuxueModel.getList().some((model) => model.canTalentUp())
  }

  static lackType(): WuxueLack {
    const list = NewWuxueModel.getList()
    const full = list.filter((model) => model.isMaxLv()).length
    const lacks = list.map((model) => model.lackInfo())
    if (full === list.length) return WuxueLack.allFull
    if (lacks.some(({ wuxue }) => wuxue)) return WuxueLack.cards
    if (lacks.some(({ lv }) => lv)) return WuxueLack.userLv
    return full ? WuxueLack.someFull : WuxueLack.sect
  }

  /** Tells the player why no art can rise, and where to get what is missing. */
  static lackTip(): void {
    const lack = NewWuxueModel.lackType()
    if (lack === WuxueLack.cards) {
      tellShortage(ANY_CARD, '1')
      return
    }
    screens.tooltip(tr(lackTexts[lack]))
    if (lack === WuxueLack.userLv && getItemRow(PropId.exp)?.getway)
      void OpenModule.openBag('getway', PropId.exp)
  }

  /** Whether shops sell the card: only what the next step takes once all held cards are used. */
  static canBuy(itemId: number): boolean {
    const model = NewWuxueModel.ofItem(itemId)
    if (!model || model.isMaxLv()) return false
    const canGoOn = model.afterAll(() => !model.isMasterLimit() && !model.isMaxLv() && model.lvEnough())
    return canGoOn && model.propId() === itemId
  }

  /** Cards that the player's level still has use for. */
  static getMaxBuyNum(itemId: number): number {
    const model = NewWuxueModel.ofItem(itemId)
    if (!model) return 0
    const lv = getUserField('lv')
    const useful = model.rowsOfQuality().filter(({ next }) => !next || lv >= next.lvLimit)
    return Math.max(0, useful.reduce((sum, { row }) => sum + row.need, 0) - model.p.num)
  }

  static buyLockTip(itemId: number): string {
    const model = NewWuxueModel.ofItem(itemId)
    if (!model) return ''
    if (model.isMaxLv()) return tr('main@lvMax')
    return model.afterAll(() => model.barTip()) ?? model.nextQualityTip()
  }

  /** How many arts are of at least that quality. */
  static getWuXueNumByQuality(least: number): number {
    return NewWuxueModel.getList().filter(({ quality }) => quality >= least).length
  }

  private static ofItem(itemId: number): NewWuxueModel | undefined {
    return NewWuxueModel.getList()[positionOf(itemId) - 1]
  }

  readonly maxLv = SKILL_MAX
  /** The player's level is no bar. */
  ignoreLv = false
  fakeCard: Cards | null = null
  fakeGroup = 0
  fakeTalent: Talents | null = null
  fakeMaster = 0
  /** Levels that held cards would give, while a rule looks ahead. */
  private ahead = 0

  constructor(readonly pos: number) {}

  get p(): CardRecord {
    const card = (this.fakeCard ?? getUserField('cards'))?.[this.pos]
    if (!card) return { group: getUserField('group'), lv: 0, num: 0, pos: this.pos }
    if (card.lv > SKILL_MAX) card.lv = SKILL_MAX
    return card
  }

  get lv(): number {
    return Math.trunc(Number(this.p.lv) || 0) + this.ahead
  }

  get quality(): number {
    return this.rowAt(this.lv)?.quality ?? TOP_QUALITY
  }

  get c(): { info: ItemRow | null; property: SkillRow | undefined } {
    return { info: getItemRow(this.propId()), property: this.rowAt(this.lv) }
  }

  /** The card it is learnt from. Who has left his sect still needs those of the sect that taught him. */
  propId(): number {
    const sect = (this.fakeCard ? this.fakeGroup : getUserField('group')) || this.p.group
    return cardId(sect || COMMON_SECT, this.pos, this.quality)
  }

  talent(): { c: SkillTalentRow | undefined; p: { val: number } } {
    const talents = this.fakeCard ? this.fakeTalent : getUserField('cardTalents')
    const entries = this.fakeCard ? 0 : getEquipTalentAdd(this.pos)
    const val = (talents?.[this.pos]?.val ?? 0) + entries
    return { c: tableRows.row('skill_talent', this.pos), p: { val } }
  }

  talentP(): { val: number } {
    return this.talent().p
  }

  talentProps(): number[] {
    const item = tableRows.row('skill_talent', this.pos)?.need2
    return item ? [item] : []
  }

  get fp(): number {
    return powerBy(this.reader())
  }

  getValue(key: AttributeKey): number {
    return this.reader()(key)
  }

  getPropertys(): { key: AttributeKey; num: number }[] {
    const read = this.reader()
    return (['atk', 'def', 'hp'] as const).map((key) => ({ key, num: read(key) }))
  }

  /** The highest level that the player's own allows. */
  get curMaxLv(): number {
    const lv = getUserField('lv')
    return this.rows().findLast(({ lvLimit }) => lvLimit <= lv)?.cardLv ?? 0
  }

  lvupUserLvNeed(): number {
    return this.rowAt(this.lv + 1)?.lvLimit ?? 0
  }

  needMasterLv(): number {
    return this.rowAt(this.lv + 1)?.masterLimit ?? 0
  }

  isMasterLimit(): boolean {
    return getWuxueMasterLv() < this.needMasterLv()
  }

  lvEnough(): boolean {
    return this.ignoreLv || getUserField('lv') >= this.lvupUserLvNeed()
  }

  lvupCost(): { propId: number; num: number; has: number }[] {
    return [{ propId: this.propId(), num: this.need, has: this.p.num }]
  }

  isMaxLv(): boolean {
    return this.lv >= SKILL_MAX
  }

  /** With `show` the player hears what is missing. */
  canLvUp(show = false): boolean {
    if (this.isMaxLv()) return false
    if (this.lv === SECTLESS_SKILL_MAX && !getUserField('group')) {
      if (show) screens.tooltip(tr('wuxue@wuxueTip1'))
      return false
    }
    if (!this.lvEnough()) {
      if (show) screens.tooltip(tr('main@needLv1', { v: this.lvupUserLvNeed() }))
      return false
    }
    const enough = this.p.num >= this.need
    if (!enough && show) tellShortage(this.propId(), '1')
    return enough
  }

  lackInfo(): { lv?: 1; wuxue?: 1 } {
    if (this.isMaxLv()) return {}
    if (!this.lvEnough()) return { lv: 1 }
    return this.p.num < this.need ? { wuxue: 1 } : {}
  }

  canTalentUp(show = false): boolean {
    return this.talentProps().some((item) => PropModel.hasEnough(item, 1, show))
  }

  /** Reads from now on as if all held cards of its quality had been used, until it is switched off. */
  swallowAll(on: boolean): void {
    this.ahead = 0
    if (!on) return
    const [lv, held] = [getUserField('lv'), this.p.num]
    let [used, levels] = [0, 0]
    for (const { row, next } of this.rowsOfQuality()) {
      if (!next || lv < next.lvLimit) continue
      used += row.need
      if (held < used) break
      levels++
    }
    this.ahead = levels
  }

  /** Reads as if it were a level further. */
  atNextLevel<T>(read: () => T): T {
    this.ahead = 1
    try {
      return read()
    } finally {
      this.ahead = 0
    }
  }

  refreshView(view: WuxueCardView): void {
    fillWuxueCard(view, this)
  }

  private get need(): number {
    return this.rowAt(this.lv)?.need ?? 0
  }

  private rows(): SkillRow[] {
    return tableRows.row('skill', this.pos) ?? []
  }

  private rowAt(lv: number): SkillRow | undefined {
    return this.rows()[lv - 1]
  }

  /** From the current level to the last of its quality, each with what follows. */
  private rowsOfQuality(): { row: SkillRow; next: SkillRow | undefined }[] {
    const { lv, quality } = this
    const rows = this.rows().slice(Math.max(0, lv - 1))
    const end = rows.findIndex((row) => row.quality !== quality)
    return (end < 0 ? rows : rows.slice(0, end)).map((row, at) => ({ row, next: rows[at + 1] }))
  }

  /** What is true once all held cards are used. */
  private afterAll<T>(read: () => T): T {
    this.swallowAll(true)
    try {
      return read()
    } finally {
      this.swallowAll(false)
    }
  }

  private barTip(): string | undefined {
    if (this.isMasterLimit()) return tr('main@wuxueMasterNeed', { lv: this.needMasterLv() })
    if (this.isMaxLv()) return tr('main@lvMax')
    return this.lvEnough() ? undefined : tr('main@needLv1', { v: this.lvupUserLvNeed() })
  }

  private nextQualityTip(): string {
    const end = this.rowsOfQuality().at(-1)?.next
    const tianfu = tr(tableRows.row('skill_talent', this.pos)?.name ?? '')
    return tr('main@wxShopTip2', { lv: end?.cardLv ?? SKILL_MAX + 1, tianfu })
  }

  /** Its values now; what they depend on is looked up once for all of them. */
  private reader(): (key: AttributeKey) => number {
    const [row, { c, p }] = [this.rowAt(this.lv), this.talent()]
    if (!row) return () => 0
    const master = this.fakeMaster || getWuxueMasterLv()
    const factor = (key: AttributeKey) =>
      NewWuxueModel.ignoreMaster ? 1 : cardFactor(key, master, tableRows)
    return (key) => cardValue(key, row, c, p.val, factor(key))
  }
}
registerGlobal('NewWuxueModel', NewWuxueModel)
onSessionEnd(NewWuxueModel.forgetOthers)

const lackTexts = {
  [WuxueLack.allFull]: 'main@lvMax',
  [WuxueLack.sect]: 'wuxue@wuxueTip1',
  [WuxueLack.userLv]: 'wuxue@lvTip2',
  [WuxueLack.someFull]: 'wuxue@wuxueTip2',
}
