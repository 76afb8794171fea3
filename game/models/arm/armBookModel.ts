/*
 * Joins the player's record of a book entry with its table row and answers from the pair whether
 * the entry can be activated or raised, what attributes and power it gives, and where its task
 * stands. The record arrives as p and the row as c; either may be missing, so the getters fall
 * back to 0, an empty string or undefined. Stars, chips and boxes decide the upgrade states, which
 * in turn drive the sorting and the red dots. Growth rules come from the shared book functions,
 * fed with a live counter where unclaimed progress should count. Suit calculations live in
 * armBookGroups, which imports this class back, and are offered here as static members.
 */
import { tr } from '../../../framework/data/locale'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { registerGlobal } from '../../core/util/registerGlobal'
import { getQualityColor } from '../../core/view/format'
import { FunKey } from '../../shared/funKey'
import {
  beyondClaimed,
  bookAdd,
  bookAttributes,
  canClaim,
  growthValue,
  isFull,
  starRow,
  stepOf,
} from '../../shared/growth/book'
import type { BookRecord } from '../../shared/growth/holdings'
import type { BootyRow, BootyStarRow } from '../../shared/growth/rows/booty'
import {
  type AttributeKey,
  isPropertyKey,
  percentOf,
  powerOf,
  propertyKeys,
  withBonus,
} from '../../shared/power'
import type { ItemRow } from '../../shared/tables'
import { getDeedCount } from '../deeds'
import { EndSort } from '../endSort'
import { findRow, tableRows } from '../tableRows'
import * as groups from './armBookGroups'
import { ArmBookPropType, bookItem } from './armBookItems'
import { getArmMasterLevel } from './armDataManager'

/** Whether an entry can be activated or raised. */
export enum ArmBookLvUpState {
  /**
   * The step can be taken now; isRed and rank look for this value.
   */
  DEFAULT = 0,
  MAX = 1,
  /**
   * Also the answer of canActive for an entry that is active already, so it does not by itself
   * mean that chips are short.
   */
  MATERIAL = 2,
  LV = 3,
}

interface AttributeLine {
  key: AttributeKey
  /**
   * Contains the mastery's share when add is absent, and excludes it when add is given.
   */
  num: number
  /** What the weapon's mastery adds, where it is told apart. */
  add?: number
}

export interface PowerPair {
  /**
   * Power from the base attributes; the share owed to mastery goes into masterPower, and sums over
   * suits keep the two apart.
   */
  normalPower: number
  masterPower: number
}

/** Places in the list of tasks, in steps that no id reaches. */
const PLACE = 100_000_000_000
/**
 * The base lies above every place that sort works out itself, the highest being 3 * PLACE - id.
 */
const endSort = new EndSort(4 * PLACE)

/** An entry in the divine weapon's book of treasures, owned or not. */
export class ArmBookModel extends BaseModel<BookRecord | null, BootyRow | null> {
  static readonly info = new ModelInfo('Booty.getList', 'id', 'id as id', [], 'l', (id) =>
    tableRows.row('booty', id),
  )

  /** The tier of the weapon's mastery whose owner's book is looked at. */
  static omaster = 0

  /** Outside the player's own book. */
  static create(from: number | BookRecord): ArmBookModel {
    // typeof null is 'object' too, so the value itself is tested first; null then ends in the
    // error below instead of failing on from.id.
    const id = typeof from === 'number' ? from : from && typeof from === 'object' ? from.id : undefined
    if (id === undefined) throw new Error('data error!')
    const model = new ArmBookModel()
    if (typeof from !== 'number') model.p = from
    // An unknown id leaves the row null instead of throwing, and the getters then give their
    // fallbacks.
    model.c = tableRows.row('booty', id) ?? null
    return model
  }

  /**
   * Can return null: getAll and the suit functions drop such ids, while groups() counts on a model
   * for each member.
   */
  static get(id: number): ArmBookModel | null {
    return DataCenter.get(ArmBookModel, 'forceConfKey_id', id)
  }

  static getList(): ArmBookModel[] {
    return DataCenter.getList(ArmBookModel)
  }

  /** Owned or not. */
  static getAll(): ArmBookModel[] {
    return tableRows.ids('booty').flatMap((id) => ArmBookModel.get(Number(id)) ?? [])
  }

  /**
   * Counts entries with at least one star, so chips alone do not count. It also serves as the
   * counter for entries of the kind 'getBooty'.
   */
  static getHasNum(): number {
    return ArmBookModel.getList().filter((model) => model.isActive()).length
  }

  /**
   * Takes in everything that getList returns, active or not, unlike getHasNum.
   */
  static getNumByQuality(quality: number): number {
    return ArmBookModel.getList().filter((model) => model.quality === quality).length
  }

  static getLvConf(id: number, level: number): BootyStarRow | undefined {
    return tableRows.row('booty', id)?.lv.find(({ lv }) => lv === level)
  }

  static getConf(id: number): BootyRow | undefined {
    return findRow('booty', id)
  }

  static getItemConf(id: number): ItemRow | undefined {
    return findRow('item', id)
  }

  /**
   * OTHER is also the answer while the booty table is still empty, since bookItem settles nothing
   * before then.
   */
  static getPropType(itemId: number): ArmBookPropType {
    return bookItem(itemId)?.type ?? ArmBookPropType.OTHER
  }

  static toId(itemId: number): number | undefined {
    return bookItem(itemId)?.entry
  }

  /**
   * Accepts the item of an entry or of its chip, as both lead to the same entry; undefined if that
   * entry has no box.
   */
  static toBoxId(itemId: number): number | undefined {
    const found = bookItem(itemId)
    return found && tableRows.row('booty', found.entry)?.activationItem
  }

  /**
   * Turns percent into a fraction: 20 becomes 0.2, so callers multiply by 1 + 0.2 to include
   * mastery.
   */
  static getArmFactor(master: number, key: AttributeKey): number {
    return percentOf(key, tableRows.row('shenbing_master', master)) / 100
  }

  /** The weapon may have risen while nobody looked at its page, which remembers the former tier. */
  static get mmaster(): number {
    return getArmMasterLevel()
  }

  static setEndSort(id: number): void {
    endSort.set(id)
  }

  static getEndSort(id: number): number | undefined {
    return endSort.get(id)
  }

  static resetEndSort(): void {
    endSort.reset()
  }

  /** What can be activated first, then what is active, owned, missing; the finest of each first. */
  static sortFunc(a: ArmBookModel, b: ArmBookModel): number {
    // Ids below a million go first among equals, then higher ids before lower: 900001, 900000,
    // 1000005.
    const small = (model: ArmBookModel) => (model.id < 1_000_000 ? 1 : 0)
    return (
      a.rank() - b.rank() ||
      b.quality - a.quality ||
      b.lv - a.lv ||
      Number(b.hasSpecial()) - Number(a.hasSpecial()) ||
      small(b) - small(a) ||
      b.id - a.id
    )
  }

  /**
   * The two modules import each other. These assignments run while the class is being defined,
   * which works in either loading order because the suit functions are function declarations and
   * exist before their module has run; arrow functions held in constants would not.
   */
  static readonly getGroups = groups.getGroups
  static readonly getGroupById = groups.getGroupById
  static readonly getGroupConf = groups.getGroupConf
  static readonly getClassLvConf = groups.getClassLvConf
  static readonly getGroupAddType = groups.getGroupAddType
  static readonly isGroupActive = groups.isGroupActive
  static readonly getGroupSalaryAdd = groups.getGroupSalaryAdd
  static readonly getClassifys = groups.getClassifys
  static readonly getGroupPowerPropertys = groups.getGroupPowerPropertys
  static readonly getGroupPower = groups.getGroupPower

  get data(): BookRecord | null {
    return this.p
  }

  get conf(): BootyRow | null {
    return this.c
  }

  get id(): number {
    return this.c?.id ?? this.p?.id ?? 0
  }

  get lv(): number {
    return this.p?.lv ?? 0
  }

  get num(): number {
    return this.p?.num ?? 0
  }

  get minLv(): number {
    return this.c?.lv[0]?.lv ?? 0
  }

  /**
   * Relies on the rows standing in ascending order of stars. Without rows it is 0, and isMax then
   * holds for an entry at star 0.
   */
  get maxLv(): number {
    return this.c?.lv.at(-1)?.lv ?? 0
  }

  /**
   * The item named by the first star's row, the same one that bookItem registers as the chip,
   * whereas need follows the next star.
   */
  get chipId(): number {
    return this.c?.lv[0]?.need ?? 0
  }

  get name(): string {
    return getItemRow(this.id)?.name ?? ''
  }

  get chipName(): string {
    return getItemRow(this.chipId)?.name ?? ''
  }

  get desc(): string {
    return tr(getItemRow(this.id)?.desc ?? '')
  }

  get icon(): string {
    return getItemIcon(this.id)
  }

  /**
   * A chip shows the picture of the whole entry; only its name, quality and frame come from the
   * chip's own item.
   */
  get chipIcon(): string {
    return this.icon
  }

  get quality(): number {
    return getItemRow(this.id)?.quality ?? 0
  }

  get chipQuality(): number {
    return getItemRow(this.chipId)?.quality ?? 0
  }

  get qualityIcon(): string {
    return `box_bg_${this.quality}_png`
  }

  get chipQualityIcon(): string {
    return `box_bg_${this.chipQuality}_png`
  }

  get qualityColor(): number {
    return getQualityColor(this.quality)
  }

  /**
   * Undefined once no further star exists, which canLvUp treats as a price that cannot be paid.
   */
  get cost(): number | undefined {
    return this.next?.cost
  }

  get need(): number | undefined {
    return this.next?.need
  }

  get classify(): number | undefined {
    return this.c?.group
  }

  /** All of its suit, from the given records or as the player has them; by itself without one. */
  groups(records?: readonly BookRecord[]): ArmBookModel[] {
    const suit = this.c?.type
    if (!suit) return [this]
    return groups.getGroupById(suit).map((id) => {
      if (!records) return ArmBookModel.get(id)!
      // A member without a record is built from its id alone, so the suit keeps its full number of
      // members.
      return ArmBookModel.create(records.find((record) => record.id === id) ?? id)
    })
  }

  isActive(): boolean {
    return this.lv !== 0
  }

  isMax(): boolean {
    return this.lv === this.maxLv
  }

  has(): boolean {
    return this.lv > 0 || this.num > 0 || this.canUseBox()
  }

  canUseBox(): boolean {
    const box = this.c?.activationItem
    return Boolean(box && PropModel.getNum(box) > 0)
  }

  toBoxId(): number | undefined {
    return this.c?.activationItem
  }

  /**
   * Tells whether the table names a box for the entry, not whether the bag holds one; hasSpecial
   * is about a counter or an attribute of its own.
   */
  isSpecial(): boolean {
    return Boolean(this.c?.activationItem)
  }

  hasSpecial(): boolean {
    return Boolean(this.c?.skillType || this.c?.skill)
  }

  /**
   * Answers for the first star only. An entry at star 0 with 10 chips and a first star costing 10
   * falls through to canLvUp and gets DEFAULT.
   */
  canActive(): ArmBookLvUpState {
    if (this.isActive()) return ArmBookLvUpState.MATERIAL
    return this.canUseBox() ? ArmBookLvUpState.DEFAULT : this.canLvUp()
  }

  /** A box always suffices, whatever the chips. */
  canLvUp(): ArmBookLvUpState {
    // Must precede the other tests: an entry with no star, chip or box is short of material even
    // where its table has no stars and isMax would hold.
    if (!this.has()) return ArmBookLvUpState.MATERIAL
    if (this.isMax()) return ArmBookLvUpState.MAX
    const enough = this.canUseBox() || this.num >= (this.cost ?? Number.POSITIVE_INFINITY)
    return enough ? ArmBookLvUpState.DEFAULT : ArmBookLvUpState.MATERIAL
  }

  /** How much the entry's own attribute has grown: as far as it was claimed or, live, as far as it could be. */
  getArmSpecialBaseAdd(level?: number, live = false): { add: number; cost: number } {
    if (!this.p || !this.c) return { add: 0, cost: 0 }
    // A level of 0 means the present star, just as a missing one does.
    return bookAdd(this.p, this.c, level || this.lv, live ? this.counter() : undefined)
  }

  getSpecialPropertys(master: number): AttributeLine | undefined {
    const key = this.c?.skill
    if (!key) return undefined
    const { add } = this.getArmSpecialBaseAdd(undefined, true)
    // Left unrounded, unlike the star attributes: a growth of 55 with a factor of 0.1 gives about
    // 60.5.
    return { key, num: add * (1 + ArmBookModel.getArmFactor(master, key)) }
  }

  /** What its stars give. One that is not active shows what the first would. */
  getPropertys(master: number, level?: number, split = false): AttributeLine[] {
    const row = starRow(this.c ?? undefined, level || this.lv || 1)
    return propertyKeys.flatMap((key) => {
      const num = row?.[key]
      if (num === undefined) return []
      const add = Math.floor(num * ArmBookModel.getArmFactor(master, key))
      // With num 105 and a factor of 0.1 the share is floored to 10. An active entry shows 115 in
      // one number; an inactive one, or a split request, gets 105 and 10 apart.
      return [this.isActive() && !split ? { key, num: num + add } : { key, num, add }]
    })
  }

  /**
   * The default for master is read at each call, so it follows the weapon's present level. Without
   * a level, an inactive entry gives an empty list.
   */
  getPowerPropertys(level?: number, live = false, master = ArmBookModel.mmaster): AttributeLine[] {
    return Object.entries(this.attributes(level, live)).flatMap(([key, value]) =>
      isPropertyKey(key) ? [{ key, num: value * (1 + ArmBookModel.getArmFactor(master, key)) }] : [],
    )
  }

  getPower(level?: number, live = false, master = ArmBookModel.mmaster): PowerPair {
    const mastery = tableRows.row('shenbing_master', master)
    // Without a mastery row both parts are 0, the base included.
    if (!mastery) return { normalPower: 0, masterPower: 0 }
    const { base, bonus } = withBonus(this.attributes(level, live), mastery)
    return { normalPower: powerOf(base), masterPower: powerOf(bonus) }
  }

  getTaskCount(): number | undefined {
    const star = starRow(this.c ?? undefined, this.lv || 1)
    if (!star || !this.c) return undefined
    if (!this.c.skillType) return this.c.salary ? 0 : undefined
    const { step, cap } = growthValue(star)
    const steps = Math.floor(this.getArmSpecialBaseAdd().cost / this.c.skillTypeValue!)
    // With cost 95 and skillTypeValue 10, 9 steps are done; a step of 3 and a cap of 20 allow at
    // most 7, rounded up because the last step may be partial. An infinite cap leaves 9.
    return Number.isFinite(cap) ? Math.min(steps, Math.ceil(cap / step)) : steps
  }

  isUpLimit(): boolean {
    return !!this.p && !!this.c && isFull(this.p, this.c)
  }

  canGet(): boolean {
    return !!this.p && !!this.c && canClaim(this.p, this.c, this.counter())
  }

  /** Units of its counter in a step. */
  get step(): number {
    return this.c ? stepOf(this.c) : 1
  }

  /** How much of the next step is done. Nothing is known of the player's deeds until they have come. */
  get progress(): number {
    return this.p && this.c ? Math.max(0, beyondClaimed(this.p, this.c, this.counter())) : 0
  }

  get taskPro(): number {
    // A progress of 4 towards 10 gives 0.4. Nothing here holds the result at 1.
    return this.progress / (this.c?.skillTypeValue ?? 1)
  }

  isDayTaskLimit(): boolean {
    const limit = this.c?.timeLimit
    // Inactive entries count as limited. The record can be read without a check because only an
    // entry with a record can be active, and a limit of 0 or none means no limit.
    return !this.isActive() || Boolean(limit && this.p!.todayNum >= limit)
  }

  /** Its place among the tasks: to be claimed, open, done for today, full. */
  get sort(): number | undefined {
    // Negative, so in ascending order it stands before the other groups. Within a group the higher
    // id comes first: an open entry 5001 gets 99999994999, and 5002 one less.
    if (this.canGet()) return -this.id
    // Asked after canGet, so an entry that can be claimed again returns to the front, but before
    // the limits, so a remembered place outweighs them.
    const claimed = endSort.get(this.id)
    if (claimed !== undefined) return claimed
    if (this.isUpLimit()) return 3 * PLACE - this.id
    const { todayNum, timeLimit } = { todayNum: this.p?.todayNum ?? 0, timeLimit: this.c?.timeLimit }
    if (timeLimit && todayNum === timeLimit) return 2 * PLACE - this.id
    return !timeLimit || todayNum < timeLimit ? PLACE - this.id : undefined
  }

  isRed(): boolean {
    if (!FunUnlockManager.i.isOpen(FunKey.tujian)) return false
    // A box is enough without any record; the test below needs one.
    if (this.canUseBox()) return true
    // Both states are asked because canActive never gives DEFAULT for an active entry, whose next
    // star only canLvUp judges.
    return this.p !== null && [this.canActive(), this.canLvUp()].includes(ArmBookLvUpState.DEFAULT)
  }

  isNewRed(): boolean {
    return this.isActive() && Boolean(this.p?.isNew) && FunUnlockManager.i.isOpen(FunKey.tujian)
  }

  private get next(): BootyStarRow | undefined {
    // Matches the star number, not the position in the list, so a gap in the rows ends the climb
    // as the last star does.
    return this.c?.lv.find(({ lv }) => lv === this.lv + 1)
  }

  private rank(): number {
    // Only inactive entries can pass this; an active one that could be raised still gets 1.
    if (this.canActive() === ArmBookLvUpState.DEFAULT) return 0
    if (this.isActive()) return 1
    return this.has() ? 2 : 3
  }

  /** Where the counter stands that the entry grows by. */
  private counter(): number {
    const kind = this.c?.skillType ?? ''
    // The player's level and the number of active entries are worked out from the models at hand;
    // other kinds are looked up among the deeds.
    if (kind === 'lv') return getUserField('lv')
    return kind === 'getBooty' ? ArmBookModel.getHasNum() : getDeedCount(kind)
  }

  private attributes(level: number | undefined, live: boolean) {
    // An explicit level lets an inactive entry be previewed; without one it contributes nothing.
    if (!this.c || (!level && !this.isActive())) return {}
    // The blank record stands in for an entry the player has no record of, so that its attributes
    // at a given level can still be worked out.
    const record = this.p ?? { id: this.id, lv: 0, num: 0, special: 0, skip: 0, todayNum: 0 }
    return bookAttributes(record, this.c, level || this.lv, live ? this.counter() : undefined)
  }
}
// Stands after the class because it needs the finished class with its static info; it runs once,
// when the module loads.
DataCenter.injectionModel(ArmBookModel)
registerGlobal('ArmBookModel', ArmBookModel)
