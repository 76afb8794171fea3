/*
 * Describes, for each kind of quick change, what can be put on or taken off: the rows to show, the
 * reasons to refuse, and the request to send. Each wardrobe reads its model, filters and sorts,
 * and copies the result into plain `Wearable` rows, so a list must be read again after a change. A
 * caller picks one from `wardrobes`, asks `refuse` or `refuseOff`, where null means that nothing
 * stands against it, and then builds the call with `request`. That last step checks nothing
 * itself, and nothing is sent from here.
 */
import { getItemRow } from '../../core/items/itemTables'
import { getUserField } from '../../core/player/userField'
import { getSessionValue } from '../../core/session/sessionValues'
import { paramNumber } from '../../core/util/param'
import { ArmSkinModel } from '../../models/arm/armSkinModel'
import { MijiModel } from '../../models/newWuxue/mijiModel'
import { FashionModel } from '../../models/role/fashionModel'
import { TokenItemModel } from '../../models/token/tokenItemModel'
import { FashionType } from '../../shared/growth/kinds'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { QuickChangeKind } from './quickChangeKind'

/** A thing to wear, as the box shows it. */
export interface Wearable {
  id: number
  name: string
  quality: number
  durability: number
  /** Of a new one. */
  whole: number
  isWorn: boolean
  /** 1 attacks, 2 protects; tokens do neither. */
  label?: number
  /** Only to be worn in one place. */
  isLimited?: boolean
}

/** One kind of what the player can wear. Refusals are texts. */
interface Wardrobe {
  /** What can be worn now, in its order. */
  list(): Wearable[]
  /** The ids of those never worn, and how they become old. */
  newOnes(): readonly number[]
  forgetNew(): void
  /** Says that there is nothing. */
  empty: string
  refuse(one: Wearable): string | null
  isWorn(): boolean
  refuseOff(): string | null
  /** Puts it on, or takes off what is worn. */
  request(id: number): [route: string, params: Record<string, unknown>]
  /** Tokens are changed, never taken off. */
  isFixed?: true
}

/**
 * A boolean counts as 0 or 1, so those for which the measure is false come first.
 */
type Order<T> = (one: T) => number | boolean

/** By the first measure, then by the next. */
function sortBy<T>(list: readonly T[], ...orders: Order<T>[]): T[] {
  // Sorts a copy, because the list belongs to the caller. The sort is stable: where all measures
  // are equal, the former order stays.
  return [...list].sort((a, b) => {
    for (const order of orders) if (order(a) !== order(b)) return Number(order(a)) - Number(order(b))
    return 0
  })
}

/**
 * Only an outspoken `false` blocks a change. Without a fight in the session the chain yields
 * undefined, and manuals may be changed.
 */
const isRunning = () =>
  getSessionValue<FightDelegate | null | undefined>('in_fight')?.getMijiChangeEnable() === false

const armSkins: Wardrobe = {
  list() {
    const { wearCost } = ArmSkinModel
    // Skins that cannot pay for being worn sink to the end, the rest go by type and order. With a
    // cost of 10, a skin with 20 left measures 0 and stands before one with 5 left, which measures
    // 1.
    const skins = sortBy(
      ArmSkinModel.getList().filter(({ isCanWear }) => isCanWear),
      ({ p }) => p!.du < wearCost,
      ({ c }) => c!.type,
      ({ c }) => c!.order,
    )
    // The guide points at the first row.
    const guided = paramNumber('shenbingSkinGuideId')
    // The second sort moves only the guided skin, which measures 0 while all others measure 1. If
    // no skin has that id, all are equal and the order above remains.
    return sortBy(skins, ({ c }) => c!.id !== guided).map(({ p, c, name }) => ({
      id: c!.id,
      name,
      quality: getItemRow(c!.id)?.quality ?? 0,
      label: c!.label,
      durability: p!.du,
      whole: c!.count,
      isLimited: !!c!.limitScene,
      isWorn: getUserField('armSkin') === c!.id,
    }))
  },
  newOnes: () => ArmSkinModel.newList,
  // Puts a fresh array into the model, so one that `newOnes` handed out earlier keeps its ids.
  forgetNew() {
    ArmSkinModel.newList = []
  },
  empty: 'main@noArmSkin',
  refuse({ isWorn, durability }) {
    if (isWorn) return 'main@ArmSkin3'
    // Exactly the cost is still enough. A worn skin has been answered above, so it is never
    // refused for its durability.
    return durability < ArmSkinModel.wearCost ? 'main@ArmNoNaiJiu' : null
  },
  isWorn: () => getUserField('armSkin') > 0,
  // Goes through the constant and not through `this`, so the function also works when it is passed
  // on by itself.
  refuseOff: () => (armSkins.isWorn() ? null : 'main@unWArmSkin'),
  request: (id) => ['arm.b', { id }],
}

const fashions: Wardrobe = {
  list() {
    // Worn-out clothes are left out altogether, so `refuse` below needs no check of durability.
    // Arm skins differ: they stay in the list and are refused.
    const clothes = FashionModel.getList().filter(
      (model) => model.c?.type === FashionType.CLOTHES && model.canWear && model.p!.durability > 0,
    )
    return sortBy(clothes, ({ c }) => c!.grade).map((model) => ({
      id: model.id,
      name: model.c!.name,
      quality: model.quality,
      label: model.c!.label,
      durability: model.p!.durability,
      whole: model.c!.count,
      isLimited: !!model.c!.limitScene,
      isWorn: model.isWear(),
    }))
  },
  newOnes: () => FashionModel.newList,
  forgetNew() {
    FashionModel.newList = []
  },
  empty: 'main@noFashion',
  refuse: ({ isWorn }) => (isWorn ? 'main@fashionWeared' : null),
  isWorn: () => !!FashionModel.getWear(FashionType.CLOTHES),
  refuseOff: () => (fashions.isWorn() ? null : 'main@unfashionWeared'),
  request: (cId) => ['fs.b', { cId, type: FashionType.CLOTHES }],
}

const manuals: Wardrobe = {
  list: () =>
    sortBy(
      MijiModel.getList().filter(({ canWear }) => canWear),
      ({ c }) => c!.grade,
    ).map((model) => ({
      id: model.cId,
      name: model.c!.name,
      quality: model.quality,
      label: model.c!.label,
      durability: model.durability,
      whole: model.c!.count,
      isLimited: !!model.c!.limitScene,
      isWorn: model.isDress,
    })),
  newOnes: () => MijiModel.newList,
  forgetNew() {
    MijiModel.newList = []
  },
  empty: 'main@noMiji',
  refuse({ isWorn, durability }) {
    // This check comes first, so while it holds each row gets the same answer, whatever its state.
    // Durability comes next: a worn manual with 0 left is refused for that and not for being worn.
    if (isRunning()) return 'main@unMijiAct'
    if (durability <= 0) return 'main@ArmNoNaiJiu'
    return isWorn ? 'main@mijiWeared' : null
  },
  isWorn: () => !!getUserField('cardEso'),
  // The same block applies to taking off, and it is told even when no manual is worn.
  refuseOff: () => (isRunning() ? 'main@unMijiAct' : manuals.isWorn() ? null : 'main@unMijiWeared'),
  request: (cId) => ['cde.b', { cId }],
}

/**
 * Tokens without an item row count as quality 0 and therefore come first. Used-up ones do not
 * appear.
 */
const tokens: Wardrobe = {
  list: () =>
    sortBy(
      TokenItemModel.getList().filter(({ du }) => du > 0),
      ({ itemC }) => itemC?.quality ?? 0,
    ).map(({ cId, name, itemC, du, duMax, isUse }) => ({
      id: cId,
      name,
      quality: itemC?.quality ?? 0,
      durability: du,
      whole: duMax,
      isWorn: isUse,
    })),
  // Tokens keep no list of new ones, so there is nothing to forget either.
  newOnes: () => [],
  forgetNew() {},
  empty: 'main@noToken',
  refuse: ({ isWorn }) => (isWorn ? 'main@tokenWeared' : null),
  isWorn: () => !!TokenItemModel.getUseToken(),
  // Never null, in keeping with `isFixed`: a worn token may not be taken off, and without one
  // there is nothing to take off.
  refuseOff: () => (tokens.isWorn() ? 'main@unTakeToken' : 'main@unTokenWeared'),
  request: (tId) => ['t.c', { tId }],
  isFixed: true,
}

/**
 * The record type demands an entry for each kind, so a kind added to the enum does not compile
 * until it has a wardrobe here.
 */
export const wardrobes: Record<QuickChangeKind, Wardrobe> = {
  [QuickChangeKind.ARM]: armSkins,
  [QuickChangeKind.FASHION]: fashions,
  [QuickChangeKind.WUXUE]: manuals,
  [QuickChangeKind.TOKEN]: tokens,
}
