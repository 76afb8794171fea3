import { TouchEvent } from '../../../engine/display/touch'
import { guard } from '../../../engine/events/failures'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { addDisposableListener, setDisposableTimeout } from '../../core/util/disposables'
import { freezeMovie, unfreezeMovie } from '../../ui/widgets/movies'
import { FightBuffItem } from './fightBuffItem'
import type { FightHeadBase } from './fightHeadBase'
import { HeadLife } from './headLife'
import { mergeDispose } from './pool'

/** Redraws that are asked for in this time become one. */
const PAUSE = 50

/** Each time it comes to the stage. */
export function onReady(head: FightHeadBase): void {
  if (head.list_buff) head.list_buff.itemRenderer = FightBuffItem
  if (head.progress_1)
    head.progress_1.labelFunction = (value, maximum) => `${Math.floor((100 * value) / maximum)}%`
  head.refresh()
  head.disposeArr.push(addDisposableListener(head.clickComp, TouchEvent.BEGIN, head.onTouchBegin, head))
  // The sign over it stands outside of what is tapped otherwise.
  if (head.tip1) head.disposeArr.push(addDisposableListener(head.tip1, TouchEvent.TAP, head.onSelect, head))
}

export function onExit(head: FightHeadBase): void {
  // What runs cannot go on out of sight. A head that is kept begins it again from its record.
  if (head.lock) head.life.held.endAll()
  else head.reset()
}

/** Gives the head back as it was made. It may come twice: from whoever recycles it, and on leaving the stage. */
export function reset(head: FightHeadBase): void {
  const { life } = head
  if (life.isOver) return
  life.isOver = true
  // Whoever waits for the end of something hears of it while the head still is that fighter's.
  life.held.close()
  for (const each of head.resetDisposeArr.splice(0)) guard(() => each.dispose())
  head.blank?.restore()
  mergeDispose(head)
  Object.assign(head, { sceneId: '', isMe: false, isCross: false, dying: false, pushTime: 0, a_pushTime: 0 })
  head.life = new HeadLife()
}

export function pause(head: FightHeadBase): void {
  setPaused(head, true)
}

export function resume(head: FightHeadBase): void {
  setPaused(head, false)
}

function setPaused(head: FightHeadBase, paused: boolean): void {
  head.life.isPaused = paused
  const movie = head.com_arm?.anime.getChildAt(0)
  if (movie instanceof MoviePlayer) (paused ? freezeMovie : unfreezeMovie)(movie)
  for (const button of [head.btn_juexue_atk, head.btn_juexue_def, head.btn_juexue_miji])
    if (paused) button?.pause()
    else button?.resume()
  head.showSeatFloatHandle(!paused)
}

export function refresh(head: FightHeadBase): void {
  const { life } = head
  if (life.held.has('redraw')) {
    life.wasAskedAgain = true
    return
  }
  const again = () => {
    life.held.end('redraw')
    if (life.wasAskedAgain) head.refresh()
  }
  life.wasAskedAgain = false
  life.held.set('redraw', setDisposableTimeout(again, PAUSE))
  head.redraw()
}
