import { format } from '../../framework/data/locale'
import { singleton } from '../../framework/runtime/singleton'
import { playSound } from '../core/audio/sounds'
import { getBlock } from '../core/net/getBlock'
import { paidRequest } from '../core/net/payments'
import { isReply, serverRequest, socketRequest } from '../core/net/requests'
import type { RewardEntry } from '../core/types/records'
import type { LetterThread, Mail } from '../shared/letters'
import { modelPorts } from './modelPorts'

/** How a mail lies in the list: sealed or open, and whether its things are still in it. */
export type MailState =
  'open_with_item_2' | 'open_with_item_1' | 'closed_with_item' | 'open_without_item' | 'closed_without_item'

const hasThings = ({ award }: Mail) => !!award?.length
const isDone = (mail: Mail) => !!(hasThings(mail) ? mail.isAw : mail.isRe)

/** The player's mails, and letters of the game's people. All that is done to them comes back as changes of the cache. */
export class MailModel {
  static readonly CACHE = 'Mail.getList'

  static get Instance(): MailModel {
    return singleton(MailModel)
  }

  /** The player's words name the other one, and the other way round. */
  static formatMsgDesc(text: string, playername: string): string {
    return format(text, { playername })
  }

  /** What is still to be done comes first, each part with the newest on top. */
  getProxy(): Mail[] {
    const mails = this.mails.sort((a, b) => b.time - a.time)
    return [...mails.filter((mail) => !isDone(mail)), ...mails.filter(isDone)]
  }

  getMail(id: number): Mail | undefined {
    return this.mails.find(({ mId }) => mId === id)
  }

  getReads(): number[] {
    return this.getProxy().flatMap(({ mId, isRe }) => (isRe ? [mId] : []))
  }

  getState({ mId }: Mail): MailState {
    const mail = this.getMail(mId)
    if (!mail || !hasThings(mail)) return mail?.isRe ? 'open_without_item' : 'closed_without_item'
    if (!mail.isRe) return 'closed_with_item'
    return mail.isAw ? 'open_with_item_2' : 'open_with_item_1'
  }

  async read(id: number): Promise<void> {
    await socketRequest('ml.b', { id })
  }

  awd(id: number): Promise<RewardEntry[] | undefined> {
    return claim('ml.c', { id })
  }

  awds(): Promise<RewardEntry[] | undefined> {
    return claim('ml.d')
  }

  async delete(ids: number[] = this.getReads()): Promise<void> {
    await socketRequest('ml.e', { ids })
  }

  // Letters

  getMsgProxy(): LetterThread[] {
    return (getBlock(MailModel.CACHE)?.sl ?? []).sort((a, b) => a.status - b.status)
  }

  getMsg(npcId: number): LetterThread | undefined {
    return this.getMsgProxy().find(({ cId }) => cId === npcId)
  }

  readMsg(cId: number): void {
    void serverRequest('nfa.i', { cId })
  }

  async replyMsg(cId: number, mId: number): Promise<void> {
    const reply = await paidRequest('nfa.h', { cId, mId })
    if (!isReply(reply)) return
    modelPorts.showWon(reply.awds)
    playSound('heartup_mp3')
  }

  private get mails(): Mail[] {
    return getBlock(MailModel.CACHE)?.l ?? []
  }
}

async function claim(route: 'ml.c' | 'ml.d', p = {}): Promise<RewardEntry[] | undefined> {
  const reply = await paidRequest(route, p)
  return isReply(reply) ? reply.awds : undefined
}
