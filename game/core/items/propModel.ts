import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { bindHandler, propertyChange } from '../../../framework/ui/bindings'
import { currencyField } from '../../shared/currencies'
import { PropId } from '../../shared/propIds'
import type { ItemRow } from '../../shared/tables'
import type { BagItem } from '../../shared/userRecord'
import { getUserField } from '../player/userField'
import { formatBigNumber } from '../util/bigNumber'
import { getQualityColor, getQualityStroke } from '../view/format'
import { isItemRed } from './itemRed'
import {
  getEquipPieceEquipId,
  getEquipPiecePart,
  getIdsByEffectType,
  getIdsByType,
  getItemRow,
} from './itemTables'
import { type MessageKind, tellShortage } from './shortage'
import { watchEffectType, watchIdList, watchNum, watchType } from './watchItems'

interface OwnedItem extends BagItem {
  quality?: number
  sortType?: number
}

/** An item or currency and how many the player has of it, also when there is none. */
export class PropModel extends BaseModel<OwnedItem | null, ItemRow | null> {
  static readonly info = new ModelInfo(
    'Bag.getList',
    'cId',
    'cId as id',
    ['type', 'useType'],
    'l',
    getItemRow,
  )

  static get(itemId: number): PropModel | null {
    return DataCenter.get(PropModel, 'id', itemId)
  }

  static getList(): PropModel[] {
    return DataCenter.getList(PropModel)
  }

  static getListByType(type: number): PropModel[] {
    return DataCenter.getMultiple(PropModel, 'type', type)
  }

  static getListByEffectType(effectType: number): PropModel[] {
    return PropModel.getList().filter((model) => model.effectType === effectType && model.num > 0)
  }

  static getNum(itemId: number): number {
    return amountOf(PropModel.get(itemId))
  }

  /** Have they all the amounts known of them? Asked of a hundred items whenever the bag changes. */
  static haveNums(ids: readonly number[], known: readonly number[]): boolean {
    const items = DataCenter.getData(PropModel).index('id')!
    return ids.every((id, i) => amountOf(items.first(id)) === known[i])
  }

  static getShowNum(itemId: number): string {
    return formatBigNumber(PropModel.getNum(itemId))
  }

  static getName(itemId: number): string {
    return tr(getItemRow(itemId)?.name ?? '')
  }

  static getValue(itemId: number, field: string): any {
    return getConfig('item_json', `${itemId}.${field}`)
  }

  /** The name in the colours of its quality, as markup. */
  static getQualityName(itemId: number, count = 0, dark = false): string {
    const quality = getItemRow(itemId)?.quality ?? 0
    const colours = `color=${getQualityColor(quality, dark)} strokecolor=${getQualityStroke(quality)}`
    return `<font ${colours}>${PropModel.getName(itemId)}${count > 0 ? `x${count}` : ''}</font>`
  }

  static readonly getIdsByType = getIdsByType
  static readonly getIdsByEffectType = getIdsByEffectType
  static readonly getEquipPiecePart = getEquipPiecePart
  static readonly getEquipPieceEquipId = getEquipPieceEquipId

  /** With `prompt` a player who has too few hears it and is shown a way to get more. */
  static hasEnough(itemId: number, amount: number, prompt = false, kind: MessageKind = '1'): boolean {
    const enough = PropModel.getNum(itemId) >= amount
    if (!enough && prompt) tellShortage(itemId, kind)
    return enough
  }

  static hasEnoughSc(amount: number, prompt = false): boolean {
    return PropModel.hasEnough(PropId.sc, amount, prompt)
  }

  static hasEnoughGc(amount: number, prompt = false): boolean {
    return PropModel.hasEnough(PropId.gc, amount, prompt)
  }

  static readonly watchNum = watchNum
  static readonly watchIdList = watchIdList
  static readonly watchType = watchType
  static readonly watchEffectType = watchEffectType

  private shownNum: number | null = null
  private watchers: Disposable[] = []

  /** For an entry that is not the bag's own. */
  init(entry: OwnedItem): this {
    this.p = entry
    this.c = getItemRow(entry.cId)
    return this
  }

  get num(): number {
    if (!this.c) return 0
    if (this.shownNum !== null) return this.shownNum
    const field = currencyField(this.c.id)
    return (field ? getUserField(field) : this.p?.num) ?? 0
  }
  /** Shows another amount than the player has, until it is taken back with null. */
  set num(value: number | null) {
    this.shownNum = value
    this.numChanged()
  }

  get numText(): string {
    return formatBigNumber(this.num)
  }

  get cId(): number {
    return this.p?.cId ?? this.c?.id ?? 0
  }

  get propId(): number {
    return this.cId
  }

  get type(): number {
    return this.c?.type ?? 0
  }

  get quality(): number {
    return this.p?.quality ?? this.c?.quality ?? 0
  }

  get effectType(): number {
    return this.c?.effectType ?? 0
  }

  get desc(): string {
    return tr(this.c?.desc ?? '')
  }

  /** Rises in the order in which a bag is shown. */
  get sort(): number {
    const sortType = this.p?.sortType ?? this.c?.sortType ?? 0
    return 1_000_000_000 * sortType + 10_000_000 * (100 - this.quality) + this.cId
  }

  get isRed(): boolean {
    return isItemRed(this)
  }

  /** Currencies change without the bag, and labels are bound to their models. */
  protected override onInitConfig(): void {
    this.watchers = dispose(this.watchers)
    const field = this.c && currencyField(this.c.id)
    if (!field) return
    bindHandler(getUserField(), field.split('.'), this.numChanged, this, this.watchers)
    cache.onCache('User.getInfo', this.recordChanged, this, this.watchers)
  }

  /** Another record than the one that is followed, or the first there is. */
  private recordChanged(): void {
    this.onInitConfig()
    this.numChanged()
  }

  override dispose(): void {
    super.dispose()
    this.watchers = dispose(this.watchers)
  }

  private numChanged(): void {
    propertyChange(this, 'num', 'numText')
  }
}

function amountOf(item: PropModel | null): number {
  return (item?.type && item.num) || 0
}
