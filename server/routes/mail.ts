/*
 * Serves the player's mailbox and his exchange of letters with characters. Mails and letters lie
 * in the player's own state and the handlers change them in place. A claim empties mails into the
 * bag, while an answer to a letter earns a small gift and puts the character's next letter on the
 * agenda, so a conversation goes on by itself after some time.
 */
import { isClaimable, letterTexts, type Mail, NO_ANSWER } from '../../game/shared/letters'
import { PropId } from '../../game/shared/propIds'
import { checkClaim, Refusal, Status } from '../refusal'
import { give } from '../world/holdings'
import type { Player } from '../world/player'
import type { Call, Routes } from './route'

/** Seconds until somebody writes again. */
const PATIENCE = 600
const KINDNESS = [{ propId: PropId.fateCoin, num: 2 }]
const MOST_AT_ONCE = 200

function mailIn({ player, params }: Call): Mail {
  const mail = player.mails.find(({ mId }) => mId === params.int('id'))
  if (!mail) throw new Refusal(Status.failed, '邮件已不存在')
  return mail
}

function threadIn({ player, params }: Call) {
  const thread = player.letters.find(({ cId }) => cId === params.int('cId'))
  if (!thread) throw new Refusal(Status.failed, '信件已不存在')
  return thread
}

function claim(player: Player, mails: Mail[]) {
  // Mails without an award add nothing, and with no mails at all the answer is an empty claim, not
  // a refusal.
  const awards = mails.flatMap((mail) => mail.award ?? [])
  // Nobody has to open what he has emptied to be rid of it.
  for (const mail of mails) mail.isAw = mail.isRe = 1
  return { awds: give(player, awards) }
}

export const mailRoutes = {
  'ml.a': ({ player, view }) => view.follow('Mail.getList', () => ({ l: player.mails, sl: player.letters })),

  'ml.b': (call) => {
    mailIn(call).isRe = 1
    return {}
  },

  'ml.c': (call) => {
    const mail = mailIn(call)
    // Refuses a mail that is already emptied or just shows its award; without this it could be
    // claimed again and again.
    checkClaim(!isClaimable(mail))
    return claim(call.player, [mail])
  },

  'ml.d': ({ player }) => claim(player, player.mails.filter(isClaimable)),

  /** What still holds something stays. */
  'ml.e': ({ player, params }) => {
    const ids = params.ints('ids', MOST_AT_ONCE)
    player.mails = player.mails.filter((mail) => isClaimable(mail) || !ids.includes(mail.mId))
    return {}
  },

  'nfa.i': (call) => {
    const thread = threadIn(call)
    // 0 is unread, 1 read and 2 answered. Reading again must not set an answered thread back to 1.
    if (thread.status === 0) thread.status = 1
    return {}
  },

  'nfa.h': (call) => {
    const { player, params, clock, world } = call
    const thread = threadIn(call)
    const { cId, info } = thread
    const [last, mId] = [info.at(-1)!, params.int('mId')]
    const texts = letterTexts[cId]!
    // Several answers are separated by a bar: '2|3' offers 2 and 3.
    const offered = texts.find(({ id }) => id === last.mId)!.nextId.split('|')
    // The last letter has to be the character's. Otherwise the player could answer twice before
    // the next one comes and collect the gift each time.
    if (last.sId !== cId || !offered.includes(String(mId)) || String(mId) === NO_ANSWER)
      throw new Refusal(Status.failed, '现在无法回信')
    info.push({ sId: player.i.uId, mId, ts: clock.seconds })
    thread.status = 2
    const { nextId } = texts.find(({ id }) => id === mId)!
    // The text the player chose names what follows: answering letter 1 with 3 brings letter 4
    // after 600 seconds. An answer must thus lead to a single id, since a list with bars would
    // become NaN here.
    world.agenda.at(clock.seconds + PATIENCE, 'npcWrites', { uId: player.i.uId, cId, mId: Number(nextId) })
    return { awds: give(player, KINDNESS) }
  },
} satisfies Routes
