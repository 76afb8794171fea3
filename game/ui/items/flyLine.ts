/*
 * Turns things won, lost or announced into the text, colour and pictures of a flying line.
 * `lineOf` tells the shapes of entries apart by the keys they carry and sends items on to
 * `rewardLine`, which reads their table row. `tellConversions` belongs before that step: it swaps
 * a reward won twice for the words from `conversionOf`, which are again an entry that `lineOf` can
 * show.
 */
import { tr } from '../../../framework/data/locale'
import { formatPropertyValue } from '../../core/attributes/propertyRows'
import { getItemIconRes } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { uploadLog } from '../../core/report/uploadLog'
import { formatBigNumber } from '../../core/util/bigNumber'
import { GREEN } from '../../core/view/colours'
import { getQualityColor } from '../../core/view/format'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { PropId } from '../../shared/propIds'
import type { PropItemData } from './propItemData'

interface AttributeChange {
  attr: string
  value: number
  /** In place of the value. */
  specStr?: string
}

/**
 * `name` is a text key or words that `dissolvedText` has already put together; `lineOf` passes
 * both through `tr`.
 */
interface CustomText {
  custom: true
  name: string
  num?: number
}

interface ColouredText {
  colorText: string
}

/** What happened to an item: its picture between two texts. */
interface MixedText {
  mixed: true
  propId?: number
  head: string
  tail: string
}

/** Things won and lost, and texts that fly like them. */
export type FlyEntry =
  | PropModel
  | (PropItemData & { itemId?: number; isGuide?: boolean })
  | AttributeChange
  | CustomText
  | ColouredText
  | MixedText

/** What a line shows; texts may hold markup. */
interface FlyLine {
  text: string
  colour?: number
  upper?: string
  /** Pictures of an item and its frame. */
  icon?: string
  frame?: string
}

/** Of what was lost. */
export const LOSS = 0xce2121
/**
 * Zero counts as a gain, so words without a number come out green.
 */
const colourOf = (value: number) => (value < 0 ? LOSS : GREEN)

/** Entries of bags bear their number as `cId`. */
export const itemOf = (entry: any): number => entry.cId || entry.propId || entry.itemId || 0

/**
 * The order of the checks matters: a `PropModel` is known by its class, and plain item records
 * come last because no key of their own marks them.
 */
export function lineOf(entry: FlyEntry): FlyLine {
  if (entry instanceof PropModel) return rewardLine(entry.cId, entry.num)
  if ('attr' in entry) {
    const { attr, value, specStr } = entry as AttributeChange
    // `specStr` replaces sign and value, and is green even for a loss. Otherwise a negative value
    // brings its own minus and only the plus is added: 12 gives +12.
    const text = specStr || (value < 0 ? '' : '+') + formatPropertyValue(value, false, attr)
    return { text: tr(`main@${attr}`) + text, colour: specStr ? GREEN : colourOf(value) }
  }
  if ('custom' in entry) {
    const { name, num = 0 } = entry as CustomText
    return { text: tr(name) + (num ? (num < 0 ? '' : '+') + num : ''), colour: colourOf(num) }
  }
  if ('colorText' in entry) return { text: (entry as ColouredText).colorText }
  if ('mixed' in entry) {
    const { head, tail } = entry as MixedText
    return { text: tr(tail), upper: tr(head), ...pictures(itemOf(entry)) }
  }
  const { num, toId, toNum, isGuide } = entry as PropItemData & { isGuide?: boolean }
  // A token that became this currency is shown as the currency: 81002 with `toId` 102 and `toNum`
  // 20 gives 元宝 x20. Other records show the item they name.
  if (toId === PropId.gc) return rewardLine(toId, toNum)
  return rewardLine(itemOf(entry), num, isGuide)
}

function rewardLine(id: number, num?: number, isGuide = false): FlyLine {
  const row = getItemRow(id)
  if (!row) return { text: '' }
  // A missing number and 0 both count as one.
  const amount = num || 1
  // Below 10,000 in size the number stays as it is; above, `formatBigNumber` decides, which leaves
  // 123,456 whole but makes 123.45万 of 1,234,567.
  const shown = Math.abs(amount) < 10_000 ? String(amount) : formatBigNumber(amount)
  const name = tr(row.name)
  return {
    text: amount < 0 ? shown : `x${shown}`,
    colour: colourOf(amount),
    upper: amount < 0 && isGuide ? name : tr('main@get', { awd: name }),
    ...pictures(id),
  }
}

function pictures(id: number): Pick<FlyLine, 'icon' | 'frame'> {
  const row = getItemRow(id)
  return row ? { icon: getItemIconRes(row.icon), frame: `box_bg_${row.quality || 1}_png` } : {}
}

/** What was won twice has become something else: its line tells that. */
export function tellConversions(entries: readonly FlyEntry[]): FlyEntry[] {
  return entries.flatMap<FlyEntry>((entry) => {
    const { propId = 0, toNum = 0, tranNum = 0 } = entry as PropItemData
    // All three must be above zero to count as won twice. Anything else, attributes and texts
    // included, passes through untouched.
    if (!(propId > 0 && toNum > 0 && tranNum > 0)) return [entry]
    const told = conversionOf(entry as PropItemData)
    if (told) return [told]
    const message = `重复获得道具转化有误 ==> ${JSON.stringify(entry)}`
    console.error(message)
    uploadLog(message)
    // An empty list makes `flatMap` drop the entry, so a change that cannot be told is logged but
    // does not fly.
    return []
  })
}

/**
 * For these kinds, as for fashion, the text counts `toNum` and needs no `toId`.
 */
const durable = new Set<number>([ItemType.armSkin, ItemType.miji])
/** Of these the text says enough by itself. */
const plainTexts: Record<number, string> = { [PropId.bc]: 'main@lackLv', [PropId.exp]: 'main@lvMax' }

/** The words for what a reward has become; none where it became nothing. */
export function conversionOf({ propId = 0, toId = 0, toNum = 0 }: PropItemData): FlyEntry | undefined {
  const row = getItemRow(propId)
  if (!row) return undefined
  if (durable.has(row.type) || row.effectType === ItemEffectType.fashion)
    return {
      colorText: tr('main@repeatArmSkin', { name: PropModel.getQualityName(propId), count: toNum }),
    }
  // Without a `toId` there are no words: `tellConversions` then reports the entry, while
  // `CRPPropItem.trans` shows the record itself.
  return toId > 0 ? { custom: true, name: plainTexts[toId] ?? dissolvedText(propId, toId, toNum) } : undefined
}

function dissolvedText(propId: number, toId: number, num: number): string {
  // Each name takes the colour of its own quality; an item without a row is coloured as quality 0.
  const colour = (id: number) => getQualityColor(getItemRow(id)?.quality ?? 0)
  return tr('main@fenjie', {
    color1: colour(propId),
    name1: PropModel.getName(propId),
    num,
    color2: colour(toId),
    name2: PropModel.getName(toId),
  })
}
