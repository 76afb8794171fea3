/*
 * Hangs functions of the models into port objects of the core, which can then call them without
 * importing any model. It exports nothing: importing it once does the work, and that has to happen
 * before a port is used. Most entries are wrapped in arrow functions, so models are looked up when
 * a port is called and not while modules load.
 */
import { cache } from '../../framework/data/cache'
import { singleton } from '../../framework/runtime/singleton'
import { activityPorts } from '../core/activity/activityPorts'
import { itemPorts } from '../core/items/itemPorts'
import { openerPorts } from '../core/openers/openerPorts'
import { playerPorts } from '../core/player/playerPorts'
import { DoubleBuffList } from '../shared/doubleBuffs'
import { applyPerBonus } from '../shared/power'
import { ArmBookPropType } from './arm/armBookItems'
import { ArmBookModel } from './arm/armBookModel'
import { HechengHelper } from './bag/hechengHelper'
import { TakePillModel } from './bag/takePillModel'
import { DailyBossList } from './bosses/dailyBossList'
import { GuildBossList } from './bosses/guildBossList'
import { JinLanProxy } from './guild/jinLanProxy'
import { setSettleRewards } from './newWuxue/idle'
import { NewWuxueModel } from './newWuxue/newWuxueModel'
import { gemMasteries } from './role/gems'
import { RushTopManager } from './rushTop/rushTopManager'

/** Gives the services below what only models know. */
openerPorts.isCollectionItem = (itemId) => ArmBookModel.getPropType(itemId) !== ArmBookPropType.OTHER
// Narrower than `isCollectionItem` above, which takes any type but OTHER.
itemPorts.isTreasure = (itemId) => ArmBookModel.getPropType(itemId) === ArmBookPropType.FULL
itemPorts.withMasteries = (gem) => applyPerBonus(gem, gemMasteries())
openerPorts.refreshGuild = async () => void (await JinLanProxy.getInfo())
openerPorts.martialArtCards = () => NewWuxueModel.getList().map((art) => art.propId())
// Not wrapped like its neighbours: the function found at import time is the one that stays.
itemPorts.canMakeFrom = HechengHelper.checkCanHecheng
itemPorts.isPillDue = () => TakePillModel.getRed()
playerPorts.setSettleRewards = setSettleRewards
// Gives undefined when no buff has this key, but an empty list when its sellers are all closed.
// With ids 3 and 5 of which only 5 is open, the result holds just the model of 5.
playerPorts.sellersOfDouble = (key) => {
  const competitions = singleton(RushTopManager)
  const sellers = DoubleBuffList.find((buff) => buff.key === key)?.ids
  return sellers?.filter((id) => competitions.isOpen(id)).map((id) => competitions.getModel(id))
}

/**
 * The lists are reached through functions, so `i` is not read before somebody asks for that kind
 * of boss.
 */
const bossLists = { daily: () => DailyBossList.i, guild: () => GuildBossList.i }
openerPorts.refreshBosses = async (list) => {
  // Whoever comes from a fight waits for it with all touches locked.
  if (!(await bossLists[list]().req())) throw { err: 400 }
}
openerPorts.bossModel = (list, id) => bossLists[list]().getModel(id)
// `void` drops the result: whoever reminds gets nothing to wait for.
activityPorts.remindOfBoss = (bossId) => void DailyBossList.i.changeRevive(bossId, 1)
// Before the player has looked at them nobody knows how many are left.
activityPorts.bossFights = (type) =>
  cache.has('DailyBoss.getInfo') ? DailyBossList.i.getTimeModel(type) : undefined
