import { cache } from '../../../framework/data/cache'
import { getUnwornEquipList } from '../../../game/models/role/equipLists'
import { EquipPropModel } from '../../../game/models/role/equipPropModel'
import { EquipSlot } from '../../../game/models/role/equipSlot'
import { playTypical, useGrowthTables } from '../../../game/models/testing'
import { equipId } from '../../../game/shared/growth/ids'
import type { Contest } from '../rows'

export function setup(): Contest {
  useGrowthTables()
  const { equipList } = playTypical(60)
  // Nothing better than what is worn: every piece has to be looked at.
  const bag = Array.from({ length: 300 }, (_, at) => ({
    cId: 100 + at,
    eId: equipId(1 + (at % 6), 1 + (at % 6), 1 + (at % 4)),
    coe: 80 + (at % 40),
    entries: [],
  }))
  cache.set('Equip.getList', { l: [...equipList, ...bag] })
  let coe = 80
  return {
    ours() {
      // Badges are asked when something has changed, and nothing else needs to be reckoned anew.
      coe = coe === 80 ? 81 : 80
      cache.update({ 'Equip.getList': { l: { '@f_cId_@100': { '@s.coe': coe } } } })
      for (const slot of EquipSlot.getList()) slot.redDress
      getUnwornEquipList(true)
    },
    reference() {
      const powers = EquipPropModel.getList().map((piece) => ({ piece, power: piece.baseShowFp }))
      powers.sort((a, b) => b.power - a.power)
    },
  }
}
