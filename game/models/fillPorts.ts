import { singleton } from '../../framework/runtime/singleton'
import { itemPorts } from '../core/items/itemPorts'
import { openerPorts } from '../core/openers/openerPorts'
import { playerPorts } from '../core/player/playerPorts'
import { raiseAll } from '../shared/power'
import { ArmBookModel, ArmBookPropType } from './arm/armBookModel'
import { HechengHelper } from './bag/hechengHelper'
import { TakePillModel } from './bag/takePillModel'
import { JinLanProxy } from './guild/jinLanProxy'
import { setSettleRewards } from './newWuxue/idle'
import { NewWuxueModel } from './newWuxue/newWuxueModel'
import { gemMasteries } from './role/gems'
import { DoubleBuffList } from './rushTop/doubleBuffs'
import { RushTopManager } from './rushTop/rushTopManager'

/** Gives the services below what only models know. */
openerPorts.isCollectionItem = (itemId) => ArmBookModel.getPropType(itemId) !== ArmBookPropType.OTHER
itemPorts.isTreasure = (itemId) => ArmBookModel.getPropType(itemId) === ArmBookPropType.FULL
itemPorts.withMasteries = (gem) => raiseAll(gem, gemMasteries())
openerPorts.refreshGuild = async () => void (await JinLanProxy.getInfo())
openerPorts.martialArtCards = () => NewWuxueModel.getList().map((art) => art.propId())
itemPorts.canMakeFrom = HechengHelper.checkCanHecheng
itemPorts.isPillDue = () => TakePillModel.getRed()
playerPorts.setSettleRewards = setSettleRewards
playerPorts.sellersOfDouble = (key) => {
  const competitions = singleton(RushTopManager)
  const sellers = DoubleBuffList.find((buff) => buff.key === key)?.ids
  return sellers?.filter((id) => competitions.isOpen(id)).map((id) => competitions.getModel(id))
}
