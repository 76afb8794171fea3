import { tr } from '../../framework/data/locale'
import { getConfig } from '../../framework/data/tables'
import { put } from '../../framework/runtime/events'
import { objects } from '../../framework/runtime/objects'
import { singleton } from '../../framework/runtime/singleton'
import { playSound } from '../core/audio/sounds'
import { getBlock } from '../core/net/getBlock'
import { isReply, serverRequest } from '../core/net/requests'
import type { FateRecord } from '../shared/growth/holdings'
import type { LetterText } from '../shared/letters'
import type { WonRow } from '../shared/tables'
import { askFor } from './askFor'
import { modelPorts } from './modelPorts'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    /** Of whom: he thinks more of the player than before. */
    ON_FATE_LV_CHANGE: true
  }
}

/** What the game's people have to do with the player. */
export class FateService {
  static get Inst(): FateService {
    return singleton(FateService)
  }

  /** Gifts for people are not for sale. */
  static getMaxBuyNum(_itemId: number): number {
    return 0
  }

  /** The words of a letter, by who writes or gets it. */
  getMsg(npcId: number, msgId: number | string): LetterText | undefined {
    return getConfig('npc_json', npcId)?.mail?.find(({ id }) => id === Number(msgId))
  }

  async songli(gId: number, cId: number) {
    const reply = await askFor<object>('fa.b', { gId, cId })
    if (reply) console.log(reply)
    return reply
  }

  /** Who is shown as the player's company. */
  setWife(cId: number) {
    return askFor<object>('fa.d', { cId })
  }

  activateBook(cId: number) {
    return askFor<object>('fa.l', { cId })
  }

  fateBox(cId: number) {
    return openBox('fa.f', { cId })
  }

  storyBox(cId: number, pId: number) {
    return openBox('fa.g', { cId, pId })
  }

  reqFateBox() {
    return serverRequest<object>('fa.e')
  }

  reqFateChallenge() {
    return serverRequest<object>('gp.l')
  }

  reqOtherFate(tId: number) {
    return serverRequest<object>('fa.j', { tId })
  }

  /** Gives away what is meant for everybody; what they think of it rises over the screen. */
  async reqFateGift(): Promise<void> {
    const before = objects.deepClone(records())
    void serverRequest<object>('fa.m').then((reply) => isReply(reply) && tellGains(before))
  }
}

const records = () => getBlock('Fate.getList')?.l ?? []

async function openBox(route: string, p: Record<string, unknown>) {
  const reply = await askFor<{ awards?: WonRow[] }>(route, p)
  if (reply?.awards?.length) modelPorts.showRewards(reply.awards)
  return reply
}

function tellGains(before: FateRecord[]): void {
  playSound('heartup_mp3')
  const now = new Map(records().map((record) => [record.cId, record]))
  const gains = before.flatMap(({ cId, lv, pg }) => {
    const record = now.get(cId)
    if (!record) return []
    const name = getConfig('npc_json', cId)?.name ?? ''
    const line = (key: string, num: number) => ({ custom: true as const, name: tr(key, { name }), num })
    const hasRisen = record.lv > lv
    if (hasRisen) put('ON_FATE_LV_CHANGE', cId)
    return [
      ...(hasRisen ? [line('main@fateShipUPLv', record.lv - lv)] : []),
      ...(record.pg > pg ? [line('main@fateShipUP1', record.pg - pg)] : []),
    ]
  })
  if (gains.length) modelPorts.showWon(gains)
}
