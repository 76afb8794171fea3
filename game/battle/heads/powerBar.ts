/*
 * Draws gathered power as a row of charges on the life bar and lights those that are full. Each
 * refresh turns the record into segments, sizes their clips and starts or ends the tweens. The set
 * life.shining holds the images being animated, so repeated refreshes start no second tween, and
 * life.charges holds how many were full at the last refresh.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { removeTweens, tween } from '../../../engine/time/tween'
import { partOf } from '../../../engine/ui/partOf'
import type { Component } from '../../../framework/ui/component'
import { setDisposableTimeout } from '../../core/util/disposables'
import { getJueXueReleaseNum } from '../../models/newWuxue/jueXueRules'
import type { FightHeadBase } from './fightHeadBase'
import { powerSegments } from './rules/powerSegments'

interface Segment extends Component {
  thumbClip: DisplayObject
  /** Glows while the charge is full. */
  light: DisplayObject
  /** Flashes when it has just become so. */
  white: DisplayObject
}

/** How wide the charges of each bar are, by how many it has. */
const widths: readonly (readonly number[])[] = [[], [162], [82, 84], [58, 53, 58], [45, 42, 42, 45]]

export function refreshJuexueProgress(head: FightHeadBase): void {
  const { pro_hp, blank, life, getUserInfo: record } = head
  const { juexue: bar } = pro_hp
  if (!record) return
  // Capped at 4, the last row of widths, since a larger number would find no row below.
  const charges = Math.min(widths.length - 1, getJueXueReleaseNum(record.token))
  const segments = powerSegments(record.cardSkillVal ?? 0, record.cardSkillOneCon ?? 0, charges)
  blank.dress(bar, 'FightPowerBarSkin')
  bar.visible = true
  bar.currentState = `state_${charges}`
  segments.forEach(({ fill, isFull }, at) => {
    const { thumbClip, light, white } = partOf<Segment>(bar, `pro_${charges}_${at + 1}`)!
    // With power 75, a cost of 50 and three charges the fills are 1, 0.5 and 0, so the clips
    // become 58, 26.5 and 0 wide.
    thumbClip.width = widths[charges]![at]! * fill
    // life.charges is still the old count here: a charge below it was full before and glows at
    // once, a new one flashes first.
    if (isFull) head.addJuexueLightTween(life.charges > at ? 0 : head.addJuexueWhiteTween(white), light)
    else for (const shine of [light, white]) endShine(head, shine)
  })
  // Written after the loop, which compares with the former count.
  life.charges = segments.filter(({ isFull }) => isFull).length
}

function endShine({ life }: FightHeadBase, image: DisplayObject): void {
  image.visible = false
  if (life.shining.delete(image)) removeTweens(image)
}

/** Answers how long it takes; 0 when it flashes already. */
export function addJuexueWhiteTween({ life }: FightHeadBase, image: DisplayObject): number {
  if (life.shining.has(image)) return 0
  life.shining.add(image)
  image.visible = true
  image.alpha = 0
  const end = () => {
    image.visible = false
    life.shining.delete(image)
  }
  tween(image).to({ alpha: 1 }, 150).to({ alpha: 0 }, 150).wait(100).call(end)
  // The sum of the steps above, 150 + 150 + 100, so the glow starts as the flash ends.
  return 400
}

export function addJuexueLightTween(head: FightHeadBase, delay: number, image: DisplayObject): void {
  const { held } = head.life
  const start = () => {
    held.end('glow')
    shine(head, image)
  }
  if (delay > 0) held.set('glow', setDisposableTimeout(start, delay))
  else start()
}

function shine({ life }: FightHeadBase, image: DisplayObject): void {
  image.visible = true
  // A glow that is already running keeps its phase; going on would reset its alpha and add a
  // second loop.
  if (life.shining.has(image)) return
  life.shining.add(image)
  image.alpha = 0
  tween(image, { loop: true }).to({ alpha: 1 }, 600).to({ alpha: 0 }, 600)
}
