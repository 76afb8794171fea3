import type { Params } from '../params'
import { badParam } from '../refusal'
import type { Player } from '../world/player'
import type { Routes } from './route'

export const bossRoutes = {
  'u.gns': ({ player, params }) => ({ l: remindersOf(player, kindOf(params)) }),

  /** Puts a reminder on a boss's return, or takes it off. */
  'u.sns': ({ player, params }) => {
    const kind = kindOf(params)
    const boss = String(params.int('bId'))
    const others = remindersOf(player, kind).filter((id) => id !== boss)
    player.reminders[kind] = params.flag('isCheck') ? [...others, boss] : others
    return undefined
  },
} satisfies Routes

function kindOf(params: Params): string {
  const kind = params.text('type', { max: 20 })
  if (!/^[a-zA-Z]+$/.test(kind)) throw badParam('type')
  return kind
}

function remindersOf(player: Player, kind: string): string[] {
  return Object.hasOwn(player.reminders, kind) ? player.reminders[kind]! : []
}
