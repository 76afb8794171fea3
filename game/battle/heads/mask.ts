import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { pull, put } from '../../../framework/runtime/events'
import { fightClock } from '../../core/fight/fightClock'
import { screens } from '../../core/session/screens'
import { setDisposableTimeout } from '../../core/util/disposables'
import type { FightHeadBase } from './fightHeadBase'
import { playOn } from './headMovie'
import { setDeaf } from './taps'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    get_fightPanel_visible: true
  }
}

/** Minutes before the end of a mask at which its bearer is told. */
const reminders = [30, 20, 10, 5, 1]
/** By then the time is over for everybody. */
const SURELY = 200

const endOf = (head: FightHeadBase) => (head.getUserInfo?.hideTs ?? 0) * 1000

export function isHideFace(head: FightHeadBase): boolean {
  return endOf(head) > fightClock()
}

export function checkHideFaceEffect(head: FightHeadBase): boolean {
  const { life, isHideFace: masked } = head
  const { record } = life
  if (!record) return true
  if (life.held.has('changing face')) return false
  const wanted = masked ? 'masked' : 'shown'
  const changes = !!life.mask && !!record.hideTs && life.mask !== wanted && !!head.stage
  if (changes) head.hideFaceEffect(masked, () => head.refresh())
  else life.mask = wanted
  head.refreshHideFaceLis()
  return !changes
}

/** A cloud hides how it comes about. */
export function hideFaceEffect(head: FightHeadBase, toMasked: boolean, done: () => void): void {
  const { life } = head
  setDeaf(head, 'mask', true)
  const over = () => {
    setDeaf(head, 'mask', false)
    life.mask = toMasked ? 'masked' : 'shown'
    // Nothing follows for a head that has left.
    if (!life.isOver) done()
  }
  const movie = playOn(head, 'changing face', { name: 'leave', y: 170, pooled: true, done: over })
  movie.lent = head.lendMovie(movie.player, 999, true)
}

/** Tells the player how long the own mask still holds, and the scene when it is over. */
export function refreshHideFaceLis(head: FightHeadBase): void {
  const end = endOf(head)
  // Redraws at the end itself must not silence the last word.
  const isDue = head.isMe && end + SURELY > fightClock()
  head.life.held.follow('reminder', isDue && end, () => remind(head, end))
}

function remind(head: FightHeadBase, end: number): Disposable {
  let timer: Disposable
  const wait = () => {
    const now = fightClock()
    const minutes = reminders.find((each) => end - each * 60_000 > now) ?? 0
    const speak = () => {
      if (isSceneVisible(head)) tell(minutes)
      if (minutes) wait()
    }
    timer = setDisposableTimeout(speak, end - minutes * 60_000 + SURELY - now)
  }
  wait()
  return { dispose: () => timer.dispose() }
}

function tell(minutes: number): void {
  if (minutes) screens.tooltip(tr('main@hideFaceRemain', { 0: minutes }))
  else put('fight_myinfo_change')
}

function isSceneVisible({ sceneId }: FightHeadBase): boolean {
  return !!sceneId && pull<boolean>('get_fightPanel_visible', false, sceneId)
}
