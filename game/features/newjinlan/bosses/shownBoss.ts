import { isManaging } from '../../../shared/guild/roles'

/** What a boss's row goes by. */
export interface BossSituation {
  isGuildLv: boolean
  /** Bosses fight only by day. */
  isHour: boolean
  isOpen: boolean
  isDead: boolean
  isCur: boolean
  role: number
  /** The guild's funds, and what opening him costs them. */
  wealth: number
  cost: number
  /** The player's fights left. */
  left: number
}

/** What shows of it: a button to fight him or one to open him, the price, his defeat, the ranking, the lock. */
interface ShownBoss {
  fight: boolean
  open: boolean
  price: boolean
  dead: boolean
  rank: boolean
  lock: boolean
  /** Something waits for the player behind that button. */
  isFightDue: boolean
  isOpenDue: boolean
}

const nothing: ShownBoss = {
  fight: false,
  open: false,
  price: false,
  dead: false,
  rank: true,
  lock: false,
  isFightDue: false,
  isOpenDue: false,
}

export function shownBoss(boss: BossSituation): ShownBoss {
  const { isHour, isDead } = boss
  if (!boss.isGuildLv) return { ...nothing, open: true, price: isHour, rank: false, lock: true }
  if (!isHour) return { ...nothing, open: true, price: true, dead: isDead }
  if (boss.isOpen && isDead) return { ...nothing, dead: true }
  if (boss.isOpen) return { ...nothing, fight: true, isFightDue: boss.left > 0 }
  const isOpenDue = boss.isCur && isManaging(boss.role) && boss.wealth >= boss.cost
  return { ...nothing, open: true, price: true, isOpenDue }
}
