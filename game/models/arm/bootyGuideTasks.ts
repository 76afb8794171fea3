import { getConfig } from '../../../framework/data/tables'
import { pull } from '../../../framework/runtime/events'
import { openScene } from '../../core/fight/fightScene'
import type { BootyGuideRow } from '../../shared/growth/rows/booty'
import { ArmBookModel } from './armBookModel'

/** The tabs that treasures are listed under. */
export const BootyGuideType = { A: 1, B: 2, C: 3 } as const

const placeKeys: Record<string, string> = { city: '1', group: '2', world: '3', guildboss: '4', myHome: '6' }

const rows = () => Object.values(getConfig('booty_guide_json') ?? {})
const idsOf = (found: BootyGuideRow[]) => (found.length ? found.map(({ id }) => id) : undefined)

/** What the player can do for the treasures of his collection, and where. */
export const BootyGuideTasks = {
  /** The task that fits the place and has come furthest. */
  getTaskByModule(module: string): number | undefined {
    const key = module === 'wb' ? fightKey() : placeKeys[module]
    const growing = rows().flatMap((row) => {
      const treasure = key && row.showMap?.split('|').includes(key) ? ArmBookModel.get(row.booty) : null
      if (!treasure?.isActive() || treasure.isUpLimit() || treasure.isDayTaskLimit()) return []
      return { row, done: treasure.taskPro }
    })
    growing.sort((a, b) => b.done - a.done || b.row.order - a.row.order)
    return growing[0]?.row.id
  },

  /** The first that can be claimed. */
  getFinishTaskId(): number | undefined {
    const byType = rows().sort((a, b) => a.type - b.type)
    return byType.find(({ booty }) => ArmBookModel.get(booty)?.canGet())?.id
  },

  getTaskByType(type: number): number[] | undefined {
    return idsOf(rows().filter((row) => row.type === type))
  },

  getTaskByBootyId(booty: number): number | undefined {
    return rows().findLast((row) => row.booty === booty)?.id
  },

  getConf(id: number): BootyGuideRow | undefined {
    const row = getConfig('booty_guide_json', id)
    if (!row) console.error(`id:${id} in booty_guide_json no find!`)
    return row ?? undefined
  },
}

/** In a fight with a boss of the world, while it shows. */
function fightKey(): string | undefined {
  const scene = openScene()
  return scene && pull('get_fightPanel_visible') === true ? `5-${scene.cId}` : undefined
}
