/*
 * Turns the suit groups of ArmBookModel into the sorted data of the tab strip, counting active and
 * missing members anew on each call.
 */
import { ArmBookModel } from '../../../models/arm/armBookModel'

export interface SuitTab {
  id: number
  quality: number
  /** Every member is. */
  active: boolean
  activeNum: number
  allNum: number
  /** Chips of the members that are still missing. */
  partNum: number
}

/**
 * Ids without a model are left out, so a suit can have fewer members here than its group lists.
 */
export const membersOfSuit = (suit: number): ArmBookModel[] =>
  ArmBookModel.getGroupById(suit).flatMap((id) => ArmBookModel.get(id) ?? [])

/** Complete suits first, then what is nearest to it. */
export function suitTabs(): SuitTab[] {
  const tabs = Object.keys(ArmBookModel.getGroups()).map((key): SuitTab => {
    const id = Number(key)
    const members = membersOfSuit(id)
    const missing = members.filter((member) => !member.isActive())
    return {
      id,
      quality: ArmBookModel.getGroupConf(id)?.quality ?? 0,
      active: members.length > 0 && !missing.length,
      activeNum: members.length - missing.length,
      allNum: members.length,
      partNum: missing.reduce((sum, { num }) => sum + num, 0),
    }
  })
  // More active members come first. At equal numbers the larger partNum wins: 30 stands before 10.
  const nearness = (a: SuitTab, b: SuitTab) => b.activeNum - a.activeNum || b.partNum - a.partNum
  // Complete suits skip the nearness and go by quality, which also settles ties among the others.
  return tabs.sort(
    (a, b) => Number(b.active) - Number(a.active) || (a.active ? 0 : nearness(a, b)) || b.quality - a.quality,
  )
}
