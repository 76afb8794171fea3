import { getCache } from '../../../framework/data/cache'
import { getUserField } from '../../core/player/userField'
import { type ConditionRow, type ConditionSource, conditionValue } from '../../shared/growth/conditions'
import { tableRows } from '../tableRows'

const list = (key: string) => getCache(key, 'l', [])

/** What the cache holds of the player now; most conditions read a field or two of it. */
const player: ConditionSource = {
  get i() {
    return getUserField()
  },
  get armSkins() {
    return list('ArmSkin.getList')
  },
  get sevenDaySign() {
    return getCache('Sign.getInfo', null, {})
  },
  get equipList() {
    return list('Equip.getList')
  },
  get fashions() {
    return list('Fashion.getList')
  },
  get bootyList() {
    return list('Booty.getList')
  },
  get partner() {
    return list('Partner.getList')
  },
  get takePill() {
    return list('TakePill.getList')
  },
  get titleList() {
    return list('Title.getList')
  },
  get showList() {
    return list('Show.getList')
  },
}

/** How far the player has come with a quest or task, or −1 where the game server's own count says it. */
export function getTaskConditionValue(row: ConditionRow | null | undefined): number {
  return conditionValue(row ?? undefined, player, tableRows)
}
