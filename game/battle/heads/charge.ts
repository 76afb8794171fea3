import { put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { setDisposableTimeout } from '../../core/util/disposables'
import { SectId } from '../../shared/sectId'
import type { FightHeadBase } from './fightHeadBase'
import { playOn } from './headMovie'

/** Milliseconds after a blow at which the six sects begin to gather for the next one; it plays until then. */
const starts = [1300, 800, 650, 0, 650, 1300]
const rates = [24, 20, 20, 24, 20, 24]
/** Beggars gather without a pause, as long as blows follow each other. */
const REST = 700

/** The attacker gathers for the next blow: by the rhythm of the sect, or once for an ultimate. */
export function showCD(head: FightHeadBase, bySect: boolean): void {
  if (bySect) {
    head.showCD1()
    return
  }
  head.removeCD()
  wait(head, 500, () => play(head, 1, 30))
}

export function showCD1(head: FightHeadBase): void {
  const { group, life } = head
  if (!group) return
  if (group === SectId.beggars) {
    life.held.set(
      'rest',
      setDisposableTimeout(() => head.removeCD(), REST),
    )
    if (!life.held.has('charge')) wait(head, 500, () => play(head, 0, 24))
    return
  }
  wait(head, starts[group - 1]!, () => {
    play(head, 1, rates[group - 1]!)
    if (group === SectId.emei && head.isMe) put(FightEvents.fight_juexue_xuli_emei)
  })
}

function wait(head: FightHeadBase, ms: number, begin: () => void): void {
  head.life.held.set('charge', setDisposableTimeout(begin, ms))
}

function play(head: FightHeadBase, times: number, frameRate: number): void {
  playOn(head, 'charge', { name: `skill_ready_${head.group}`, x: 130, y: 150, times, frameRate })
}

export function removeCD({ life }: FightHeadBase): void {
  life.held.end('rest')
  life.held.end('charge')
}
