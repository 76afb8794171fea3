/*
 * Keeps two kinds of post for a player: mails, which may carry awards and expire, and letter
 * threads with the game's people. Mails come through sendMail; the passing hook, bring, drops
 * expired ones, sends greetings that his level has reached and opens threads. Later letters fall
 * due on the agenda as npcWrites and join a thread that is already open. The badges are worked out
 * from both lists.
 */
import { SystemText } from '../../game/shared/chat'
import { type LetterThread, letterTexts, letterWriters, type Mail } from '../../game/shared/letters'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { DAY } from '../../game/shared/time'
import { Agenda } from '../world/agenda'
import { isResident } from '../world/areas'
import { hasBadges } from '../world/badges'
import { opens } from '../world/modules'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** The latest come last. */
    mails: Mail[]
    /**
     * Number of the latest mail. It only grows here, so a removed mail's number is not given out
     * again.
     */
    lastMail: number
    /** Templates of those that everybody gets once. */
    greetings: number[]
    letters: LetterThread[]
  }
}
declare module '../world/agenda' {
  interface Due {
    npcWrites: { uId: number; cId: number; mId: number }
  }
}

export interface Sent {
  /** The template of its words. */
  mtype: number
  params?: object
  award?: AwardRow[]
  days?: number
  /** The things have come already. */
  showOnly?: true
}

const DAYS = 7
const MOST = 100

/** Once, from a level on. */
const greetings: (Sent & { lv: number })[] = [
  { lv: 1, mtype: SystemText.welcome, award: [{ propId: 485, num: 3 }], days: 30 },
  { lv: 20, mtype: SystemText.hunted, award: [{ propId: PropId.zhuibuLing, num: 2 }], days: 30 },
]

opens('mail')
playerHas(() => ({ mails: [], lastMail: 0, greetings: [], letters: [] }), { passing: bring })
hasBadges((_world, { mails, letters }) => ({
  mail: { state: mails.some((mail) => !isDone(mail)) ? 1 : 0 },
  npcMsg: { state: letters.some(({ status }) => status === 0) ? 1 : 0 },
}))

/**
 * With an award to claim, only isAw finishes a mail. Without one, or with btnIgnore 1, isRe does.
 */
const isDone = (mail: Mail): boolean =>
  mail.award?.length && mail.btnIgnore !== 1 ? !!mail.isAw : !!mail.isRe

export function sendMail(
  player: Player,
  now: number,
  { mtype, params, award, days = DAYS, showOnly }: Sent,
): void {
  player.lastMail++
  const sent: Mail = {
    mId: player.lastMail,
    time: now,
    mtype,
    isAw: 0,
    isRe: 0,
    remainTime: now + days * DAY,
  }
  player.mails.push(
    Object.assign(sent, params && { params }, award && { award }, showOnly && { btnIgnore: 1 }),
  )
  // What holds unclaimed things is never lost by others.
  const { mails } = player
  // The first finished mail is the oldest, and the new one cannot be picked, as it starts
  // unfinished. If all 101 are unfinished, none goes and the list grows past MOST.
  const spare = mails.length > MOST ? mails.find((mail) => isDone(mail)) : undefined
  if (spare) mails.splice(mails.indexOf(spare), 1)
}

/** What waits for a level comes, and what is too old goes. */
function bring(player: Player, now: number): void {
  const { i, mails, born } = player
  if (isResident(player) || born !== 2) return
  // A missing remainTime counts as now, so such a mail stays. Expiry takes unclaimed awards too.
  if (mails.some(({ remainTime = now }) => remainTime < now))
    player.mails = mails.filter(({ remainTime = now }) => remainTime >= now)
  for (const greeting of greetings) {
    if (i.lv < greeting.lv || player.greetings.includes(greeting.mtype)) continue
    // The template is the key, so two greetings must not share one. Somebody first seen at level
    // 20 gets both at once.
    player.greetings.push(greeting.mtype)
    sendMail(player, now, greeting)
  }
  for (const { cId, lv } of letterWriters) if (i.lv >= lv) beginLetters(player, cId, now)
}

/** One of the game's people writes to the player for the first time. */
export function beginLetters({ letters }: Player, cId: number, now: number): void {
  // bring asks again on every pass; this keeps one thread for each writer.
  if (letters.some((thread) => thread.cId === cId)) return
  const [first] = letterTexts[cId]!
  letters.push({ cId, status: 0, info: [{ sId: cId, mId: first!.id, ts: now }] })
}

Agenda.on('npcWrites', ({ uId, cId, mId }, { world, clock }) => {
  const thread = world.players.get(uId)?.letters.find((each) => each.cId === cId)
  if (!thread) return
  thread.info.push({ sId: cId, mId, ts: clock.seconds })
  thread.status = 0
})
