import type { Params } from '../params'
import { badParam, Refusal, Status } from '../refusal'
import type { Player } from '../world/player'
import type { Routes } from './route'

/** More than there are bosses: what kinds and numbers they have, only their places know. */
const MOST = 1000

export const bossRoutes = {
  'u.gns': ({ player, params }) => ({ l: remindersOf(player, kindOf(params)) }),

  /** Puts a reminder on a boss's return, or takes it off. */
  'u.sns': ({ player, params }) => {
    const kind = kindOf(params)
    const boss = String(params.int('bId'))
    const isOn = params.flag('isCheck')
    const others = remindersOf(player, kind).filter((id) => id !== boss)
    if (isOn && Object.values(player.reminders).flat().length >= MOST)
      throw new Refusal(Status.failed, '提醒数量已达上限')
    if (isOn || others.length) player.reminders[kind] = isOn ? [...others, boss] : others
    else delete player.reminders[kind]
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
