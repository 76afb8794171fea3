import { singleton } from '../../../../framework/runtime/singleton'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { RushTopAchieveData } from '../../../models/rushTop/rushTopAchieveData'
import { RushTopTaskType as Kind, type TaggedRow } from '../../../shared/goals'

/** What tapping a goal's button does; nothing where it is disabled. */
export type GoalAct = 'claim' | 'buy' | 'watch' | 'look'

export interface GoalFace {
  /** A locale key; nothing where a picture stands. */
  label: string
  act?: GoalAct
  hasDot: boolean
  isDone: boolean
  count: number
  target: number
  /** How many more can be bought. */
  left: number
}

const data = () => singleton(RushTopAchieveData)

function countOf({ taskType: kind, type }: TaggedRow): number {
  const counts = {
    [Kind.limitTask]: data().achieveNum,
    [Kind.limitRecharge]: data().rechargeNum,
    [Kind.limitadvertising]: data().adNum,
    [Kind.dailyTask]: data().dailyNum,
    [Kind.multiLimitTask]: data().getMulNumByType(type ?? ''),
    [Kind.limitBuy]: 0,
  }
  return counts[kind] ?? 0
}

/** Of some goals it counts how many members of the guild have reached them. */
function membersOf(row: TaggedRow): number | undefined {
  const person = data().getPerson(row.taskType, row.id)?.person
  return (person ?? -1) >= 0 || row.nums !== undefined ? (person ?? 0) : undefined
}

const isOfGuild = ({ taskType: kind }: TaggedRow) =>
  [Kind.limitRecharge, Kind.limitadvertising].includes(kind)

/** How many more of an offer can be bought. */
const leftOf = ({ id, maxTimes = 0 }: TaggedRow): number =>
  Math.max(0, maxTimes - (data().bl.find((entry) => entry.id === id)?.buyNum ?? 0))

const isHad = (row: TaggedRow): boolean =>
  row.taskType === Kind.limitBuy ? !leftOf(row) : data().isAchieveReceive(row.id, row.taskType)

export function goalFace(row: TaggedRow): GoalFace {
  const { taskType: kind, value, nums = value } = row
  const isDone = isHad(row)
  const members = membersOf(row)
  const count = members ?? countOf(row)
  const target = isOfGuild(row) && members !== undefined ? nums : value
  const left = leftOf(row)
  const face = { hasDot: false, isDone, count, target, left }
  if (kind === Kind.limitBuy)
    return left ? { ...face, label: 'activity@btnTip1', act: 'buy' } : { ...face, label: 'main@soldout' }
  if (isDone) return { ...face, label: 'main@awded' }
  const isAdvert = kind === Kind.limitadvertising
  if (count >= target) {
    const hasDot = !isAdvert || singleton(JinLanModel).isManager()
    return { ...face, label: 'main@awd', act: 'claim', hasDot }
  }
  if (members === undefined) return { ...face, label: 'activity@btnTip' }
  return isAdvert ? { ...face, label: '', act: 'watch' } : { ...face, label: 'main@look', act: 'look' }
}

const LAST = 100_000_000

/** Rises in the order in which goals are listed: what can be had first, what was had last. */
export function goalOrder(row: TaggedRow): number {
  const { taskType: kind, id, value } = row
  const isReached = value <= countOf(row)
  const place = () => {
    if (kind === Kind.limitadvertising) return 10
    if (kind === Kind.limitBuy) return 0
    if (kind === Kind.limitRecharge) return isReached ? 100 : 1000
    return isReached ? 300 : 3000
  }
  return place() + id + (isHad(row) ? LAST + id : 0)
}
