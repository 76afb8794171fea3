/*
 * Takes a fighter's head from its last blow to lying fallen, and back onto its feet. dieEffect
 * waits or begins at once; beginning marks the head as dying, plays the movie if there is one to
 * see, and sets a timer for checkDeadEffect. That check reads the record and picks one state:
 * counting down to a return, lying there, or standing. Each of them goes through showFallen, while
 * timers and movies are kept by name in head.life.held, so that a later state can end what an
 * earlier one began.
 */
import type { Group } from '../../../engine/ui/group'
import type { Disposable } from '../../../framework/runtime/disposable'
import { fightClock } from '../../core/fight/fightClock'
import { getSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { setDisposableTimeout } from '../../core/util/disposables'
import { FightHeadType } from '../../shared/fight'
import { setGrey } from '../../ui/widgets/greyed'
import type { Fighter } from '../fighter'
import type { FightHeadBase, Leaving } from './fightHeadBase'
import { playOn } from './headMovie'
import { isGreat } from './movies'
import { copyPortrait } from './portraitCopy'
import { setDeaf } from './taps'

type Done = (() => void) | null | undefined

const names: Record<Leaving, string> = { death: 'monster_death', escape: 'escape', leave: 'leave' }

/** Scenes take the fighter away when it is over: so `done` runs whatever becomes of the movie and the head. */
export function dieEffect(
  head: FightHeadBase,
  done: Done,
  delay: number,
  kind: Leaving,
  hide: boolean,
): void {
  if (delay > 0) dieLater(head, done, delay, kind, hide)
  else dieNow(head, done, names[kind], hide)
}

/**
 * Ended before the delay is over, the entry stops its timer and runs `done` itself, so a scene
 * that waits for it is not left hanging.
 */
function dieLater(head: FightHeadBase, done: Done, delay: number, kind: Leaving, hide: boolean): void {
  const { held } = head.life
  let rest = done
  const begin = () => {
    // Must come before the entry is ended: its dispose would otherwise run `done` now, ahead of
    // the movie, and the movie's end would run it again.
    rest = null
    held.end('last moments')
    head.dieEffect(done, 0, kind, hide)
  }
  const timer = setDisposableTimeout(begin, delay)
  const dispose = () => {
    timer.dispose()
    rest?.()
  }
  held.set('last moments', { dispose })
}

function dieNow(head: FightHeadBase, done: Done, name: string | undefined, hide: boolean): void {
  const { held, record } = head.life
  held.end('dying')
  // The clock is long past 1, so a delay set earlier no longer keeps checkDeadEffect from showing
  // the fallen.
  if (record) record.dieDelay = 1
  held.set(
    'dead',
    setDisposableTimeout(() => head.checkDeadEffect(), 200),
  )
  head.rootC.visible = !hide
  head.dying = true
  setDeaf(head, 'end', true)
  const over = () => {
    head.dying = false
    setDeaf(head, 'end', false)
    done?.()
  }
  // Nobody would see the movie, nor tell its end.
  if (!name || !head.stage) {
    over()
    return
  }
  const scale = isGreat(head) ? 1.5 : head.talkScale
  const movie = playOn(head, 'dying', { name, y: 170, scale, pooled: true, done: over })
  movie.lent = head.lendMovie(movie.player, 999, true)
}

/** How the fallen lie there: waiting for their return, or for the player to decide. */
export function checkDeadEffect(head: FightHeadBase): void {
  const { getUserInfo: record } = head
  if (!record) return
  const { hp = 1, nextTime = 0, dieDelay = 0, type, _canReborn } = record
  const now = fightClock()
  // Without hp in the record he counts as standing. nextTime is in seconds, the clock in
  // milliseconds: with nextTime 500 he waits at 499000, but no longer at 500000.
  const hasFallen = hp <= 0 && now >= dieDelay
  if (hasFallen && nextTime * 1000 > now) waitForReturn(head, nextTime)
  else if (hasFallen && type === FightHeadType.Player && _canReborn) lieDown(head, record)
  else standUp(head)
}

/** Not in tests of how much a device can draw. */
const turnsGrey = () => !getSessionValue('noGreyHeads')

function showFallen(head: FightHeadBase, fallen: boolean, timed = false): void {
  const { grp_dead: mark, g_time: time, grp_head: group } = head
  head.thisEnough(!fallen)
  if (mark) mark.visible = fallen
  if (time) time.visible = timed
  group.visible = !fallen
  // A bust is greyed where it stands; other heads get a grey copy of the portrait, if the skin has
  // a mark to hold it.
  if (head.bust) head.bust.isGrey = fallen && turnsGrey()
  else head.life.held.follow('fallen', fallen && !!mark, () => lay(head, mark!))
}

/** Who it was is seen under the seal. */
function lay(head: FightHeadBase, mark: Group): Disposable {
  const portrait = copyPortrait(head)
  setGrey(portrait, !turnsGrey())
  mark.addChildAt(portrait, 0)
  return { dispose: () => void portrait.parent?.removeChild(portrait) }
}

function waitForReturn(head: FightHeadBase, nextTime: number): void {
  showFallen(head, true, true)
  countToReturn(head, nextTime, head.lbl_time, () => showFallen(head, false))
}

/** The same end is counted once, however often the head is drawn. */
export function countToReturn(
  head: FightHeadBase,
  nextTime: number,
  component: Countdown['options']['component'],
  back: () => void,
): void {
  // `back` goes first: in waitForReturn it hides the mark, so a later standUp finds nobody down
  // and does not call reborn again.
  const complete = () => {
    back()
    head.reborn()
  }
  head.life.held.follow('return', nextTime, () => new Countdown({ component, endTime: nextTime, complete }))
}

function lieDown(head: FightHeadBase, record: Fighter): void {
  head.life.held.end('return')
  showFallen(head, true)
  // The scene's own record shares what is inside.
  const skills = Object.entries(record.skill ?? {}).map(([kind, state]) => [kind, { ...state, ts: 0 }])
  // An end of 0 has always passed, so showEffects takes none of these skills for running.
  record.skill = Object.fromEntries(skills)
  record.cNpcs = record.cNpcs && Object.fromEntries(Object.keys(record.cNpcs).map((id) => [id, 0]))
  head.refreshAnger()
}

function standUp(head: FightHeadBase): void {
  // Read before showFallen hides the mark. Heads that never lay down pass here too, and must not
  // play the return.
  const wasDown = head.grp_dead?.visible
  head.life.held.end('return')
  showFallen(head, false)
  if (wasDown) head.reborn()
}

export function thisEnough(head: FightHeadBase, enabled: boolean): void {
  // For setGrey, true means normal colours. Greying leaves head.enabled as it was; only the way
  // back sets it.
  setGrey(head.grp_head, enabled || !turnsGrey())
  if (enabled) head.enabled = true
}

export function isPlayRebornEffect(head: FightHeadBase): boolean {
  return head.userType === FightHeadType.Boss
}

export function reborn(head: FightHeadBase): void {
  if (head.isPlayRebornEffect())
    playOn(head, 'reborn', { name: 'monster_resurrection', y: 185, scale: 1.4, pooled: true })
}
