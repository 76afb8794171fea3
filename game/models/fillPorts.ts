import { itemPorts } from '../core/items/ports'
import { openerPorts } from '../core/openers/ports'
import { raiseAll } from '../shared/power'
import { ArmBookModel, ArmBookPropType } from './armBookModel'
import { gemMasteries } from './gems'

/** Gives the services below what only models know. */
openerPorts.isCollectionItem = (itemId) => ArmBookModel.getPropType(itemId) !== ArmBookPropType.OTHER
itemPorts.isTreasure = (itemId) => ArmBookModel.getPropType(itemId) === ArmBookPropType.FULL
itemPorts.withMasteries = (gem) => raiseAll(gem, gemMasteries())
