import { getCache } from '../../../framework/data/cache'
import { getBlock } from '../../core/net/getBlock'
import { getUserField } from '../../core/player/userField'
import { type ConditionRow, type ConditionSource, conditionValue } from '../../shared/growth/conditions'
import { tableRows } from '../tableRows'

const listOf = (key: string) => getCache(key, 'l', [])

/** What the cache holds of the player now. */
function player(): ConditionSource {
  return {
    i: getUserField(),
    armSkins: listOf('ArmSkin.getList'),
    sevenDaySign: getBlock('Sign.getInfo') ?? {},
    equipList: listOf('Equip.getList'),
    fashions: listOf('Fashion.getList'),
    bootyList: listOf('Booty.getList'),
    partner: listOf('Partner.getList'),
    takePill: listOf('TakePill.getList'),
    titleList: listOf('Title.getList'),
    showList: listOf('Show.getList'),
  }
}

/** How far the player has come with a quest or task, or −1 where the game server's own count says it. */
function getTaskConditionValue(row: ConditionRow | null | undefined): number {
  return row?.value1 ? conditionValue(row, player(), tableRows) : -1
}

export function progressOf(row: ConditionRow | null | undefined, counted: number): number {
  const reached = getTaskConditionValue(row)
  return reached < 0 ? counted : reached
}

/** How often, how many; once when the row does not say. */
export function targetOf(row: ConditionRow | null | undefined): number {
  return Math.trunc(Number(row?.value)) || 1
}
