import type { Point } from '../../../../engine/display/geometry'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { on } from '../../../../framework/runtime/events'
import { setTimeout } from '../../../../framework/runtime/timers'
import { playSound } from '../../../core/audio/sounds'
import { serverNow } from '../../../core/time/serverClock'
import { isVisibleOnStage } from '../../../core/view/layout'
import type { PlayedLog } from '../../fighter'
import type { FightHeadBase } from '../../heads/fightHeadBase'
import type { FightPanel } from '../../panel/fightPanel'
import { addBackdrop, addGround, playThen } from '../lights'
import { aimLower, type UniqueSkillEffect } from '../ultimates/uniqueSkillEffect'
import { isAtkMiji, secretSkillMovieName, secretSkillSoundName } from './manualNames'
import { SecretSkillEffects } from './secretSkillEffects'

/** The last moments are still to be seen. */
const rest = 500

/** Grounds that have no beginning. */
const steady = [1510804, 1510805]
/** Two grounds and two lights over each other. */
const double = [1510803]
const withoutLight = [1510610]
/** Its ground answers each blow. */
const twins = 1510401

/** Stages the player's own secret manual while it is at work. */
export class SecretSkillDirector {
  private running: Disposable[] = []
  private ready: MoviePlayer | null = null
  private lights: MoviePlayer[] = []

  constructor(readonly panel: FightPanel) {}

  /** Until when, in server seconds. A second start takes the place of the first. */
  miJiStart(end: number): void {
    const { panel } = this
    this.stop()
    // Nobody changes a manual that is at work.
    panel._delegate.setMijiChangeEnable(false)
    setTimeout(() => this.miJiEnd(), null, (end - serverNow()) * 1000 + rest, this.running)
    const id = panel.my?.getUserInfo?.cardEso?.id
    if (!id || !isAtkMiji(id)) return
    this.showGround(id)
    if (isVisibleOnStage(panel)) playSound(secretSkillSoundName('ready'))
    if (withoutLight.includes(id)) return
    for (const action of double.includes(id) ? ['1', '2'] : ['1'])
      this.lights.push(addBackdrop(panel, secretSkillMovieName('env', id), action))
    this.running.push(...this.lights)
  }

  private showGround(id: number): void {
    const name = secretSkillMovieName('ready', id)
    const ready = addGround(this.panel, name)
    if (!ready) return
    this.ready = ready
    this.running.push(ready)
    if (steady.includes(id)) {
      ready.play('1', 0)
      return
    }
    const second = double.includes(id) ? addGround(this.panel, name) : null
    if (second) this.running.push(second)
    playThen(ready, '1', '2', () => second?.play('3', 0))
    if (id === twins) on('RouBaoDaGou_show', () => this.onRouBaoDaGouShow(), null, this.running)
  }

  onRouBaoDaGouShow(): void {
    if (this.ready) playThen(this.ready, '3', '2')
  }

  /** The light lies over all windows, and must not be seen there. */
  showLight(shown: boolean): void {
    for (const light of this.lights) light.visible = shown
  }

  private stop(): void {
    this.running = dispose(this.running)
    this.lights = []
    this.ready = null
  }

  miJiEnd(): void {
    this.panel._delegate.setMijiChangeEnable(true)
    this.panel._mijiTypeMap = {}
    this.stop()
  }

  /** Opens a blow of the manual; `done` lets it strike. Whoever holds the opening ends it. */
  onHit(
    atk: FightHeadBase,
    _def: FightHeadBase,
    _onHit: () => void,
    { cardEsoId }: PlayedLog,
    _index: number,
    pos: Point,
    pos1: Point,
    pos2: Point,
    done: () => void,
  ): UniqueSkillEffect | null {
    const { container, storyNode } = this.panel
    const place = { pos, pos1, pos2, padY: 100, offset: aimLower(), atk }
    const effect = container && SecretSkillEffects.getEffect({ ...place, container, storyNode, cardEsoId })
    if (!effect) {
      done()
      return null
    }
    effect.setResolve(done)
    return effect.execute()
  }

  dispose(): void {
    this.miJiEnd()
  }
}
