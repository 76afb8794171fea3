import { getConfig } from '../../../framework/data/tables'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'

/** Whose hand a blow shows. */
interface Hand {
  /** The sect; 0 without one. */
  group: number
  /** The rank in it: higher ones strike harder to look at. */
  position: number
}

/** How a blow flies and strikes. */
export interface BlowLook {
  bullet: string
  hit: string
  sound: string
  /** Pixels of a head below the point that is struck. */
  drop: number
  /** Degrees. */
  rotation: number
}

export const plainLook: Readonly<BlowLook> = {
  bullet: 'skill_0002_shoot_ske_json',
  hit: 'skill_0002_hit_ske_json',
  sound: 'skill_0002_hit_mp3',
  drop: 100,
  rotation: 0,
}

const highestPosition = 10

export function handOf(atk: FightHeadBase, { hId }: PlayedLog): Hand {
  const record = atk.getUserInfo
  const hand = { group: atk.group, position: rankOf(record?.pos) }
  return hId ? companionHand(hId, record?.eNpcs, hand) : hand
}

/** Positions with names of their own rank as one of the common ones. */
export function rankOf(pos = 1): number {
  if (pos <= highestPosition) return pos
  return getConfig('group_position_json', pos)?.pos ?? 1
}

/** Companions strike in a way of their own, by how well the player knows them. */
function companionHand(id: number, companions: unknown, hand: Hand): Hand {
  const level = (companions as Record<number, { lv?: number }> | undefined)?.[id]?.lv ?? 1
  return {
    group: getConfig<number>('npc_json', `${id}.group`, 0) || hand.group,
    position: getConfig<number>('npc_fate_json', `${id}.${level}.effect`, 0) || hand.position,
  }
}

/** The pictures of these do not stand in their middle. */
const drops: Record<string, number> = { '1_7': 180, '1_8': 180, '2_8': 50, '5_6': 50, '5_8': 50, '6_6': 150 }

export function lookOf({ group, position }: Hand): BlowLook {
  if (group <= 0) return { ...plainLook }
  return {
    ...plainLook,
    bullet: `skill_shoot_${group}_ske_json`,
    hit: `skill_hit_${group}_${position}_ske_json`,
    sound: `skill_1${group}001_hit_mp3`,
    drop: drops[`${group}_${position}`] ?? plainLook.drop,
  }
}
