import { getConfig } from '../../../../framework/data/tables'
import { fighterTable } from '../../../core/fight/fighterName'
import { FightHeadType } from '../../../shared/fight'
import type { Fighter } from '../../fighter'

const defaultUserInfo: Partial<Fighter> = { kill: 0, isChoose: false, sex: 1 }

/** What the tables say of the fighter that an update tells of; nothing when it does not say who that is. */
export function rowFor({ type, cId, carId }: Partial<Fighter>): object {
  const [table, id] = type === FightHeadType.Biaoche ? ['escort_json', carId] : [fighterTable(type), cId]
  return (table && id && getConfig<object | null>(table, id)) || {}
}

/** An update wins over its row, and the row over what was known before. */
export function mergeRecord(stored: Fighter | null, update: Partial<Fighter>, row: object): Fighter {
  const record = { ...defaultUserInfo, ...stored, ...row, ...update } as Fighter
  Object.assign(record, looksOf(record))
  if (record.hp !== undefined) record.maxHp ??= record.hp
  record.sex ||= 1
  return record
}

/** Somebody changed or dressed up shows nothing of the one below. */
function looksOf({ henshin, disguiseId }: Fighter): Partial<Fighter> | null {
  if (henshin) {
    const { icon, cShow } = getConfig(
      'visit_capital_buff_json',
      henshin,
      {} as { icon?: number; cShow?: number },
    )
    return {
      icon,
      cShow,
      skin: undefined,
      kill: undefined,
      token: undefined,
      fashion: undefined,
      equipMaster: getConfig('item_json', `${cShow}.quality`, 0),
    }
  }
  return disguiseId ? { icon: disguiseId, skin: undefined } : null
}
