import { calcDataPower } from '../../../core/attributes/propertySet'
import { gemMasteries } from '../../../models/role/gems'
import { tableRows } from '../../../models/tableRows'
import { applyPerBonus } from '../../../shared/power'

/** Leads to where gems are found. */
export const ANY_GEM = 409

/** What a gem gives once it is set. */
export const raisedGem = (gem: number) => applyPerBonus(tableRows.row('gem', gem) ?? {}, gemMasteries())

const plainPower = ({ cId }: { cId: number }) => calcDataPower(tableRows.row('gem', cId))

/** The strongest first. */
export const byPower = (a: { cId: number }, b: { cId: number }): number => plainPower(b) - plainPower(a)
