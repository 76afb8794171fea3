/*
 * Plays a great blow's opening effect first and lets the blow land once that effect, or what it
 * sends flying, has arrived. Both entry points fall back to an ordinary shot when there is no
 * effect to play; otherwise they put the look into the blow before the effect starts. Openings
 * wait in the panel's _openings, while the rest runs in callbacks, when the scene may already have
 * changed.
 */
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { playSound } from '../../core/audio/sounds'
import type { HomingBullet } from '../effects/homingMotion'
import { isAtkMiji, secretSkillMovieName } from '../effects/manuals/manualNames'
import { UniqueSkillCast } from '../effects/ultimates/casts'
import { ultimateEffect } from '../effects/ultimates/ultimateEffect'
import { aimLower, type UniqueSkillEffect } from '../effects/ultimates/uniqueSkillEffect'
import { UniqueSkillRings } from '../effects/ultimates/uniqueSkillRings'
import { plainLook } from '../play/blowLook'
import { bulletAt, shoot } from './bullets'
import type { FightPanel } from './fightPanel'
import { type Blow, land } from './landing'

/** Openings are over long before so many have followed. */
const openings = 4

/** They end with the scene, or when enough others have followed. */
function keepOpening({ _openings }: FightPanel, effect: UniqueSkillEffect): void {
  _openings.push(effect)
  // The fifth one in disposes the first, finished or not.
  if (_openings.length > openings) _openings.shift()?.dispose()
}

export function releaseUltimate(blow: Blow): void {
  const { panel, atk, log, pos, atkStage, defStage } = blow
  const { container } = panel
  const hit = panel.getJuexueMvName('hit', undefined, log.cardSkLv)
  const look = { ...plainLook, hit, sound: panel.getJuexueSound('hit') }
  const place = { pos, pos1: atkStage, pos2: defStage, padY: plainLook.drop, offset: aimLower(), atk }
  const effect = container && ultimateEffect(atk.group, { ...place, container }, log.cardSkLv ?? 1)
  // Without a container or an effect the blow flies like a common one, but keeps the ultimate's
  // own hit picture and sound.
  if (!effect) {
    shoot(blow, look)
    return
  }
  Object.assign(blow.look, look)
  keepOpening(panel, effect)
  // Set before execute, so that the effect knows how to go on however soon it finishes.
  effect.setResolve(() => {
    if (effect instanceof UniqueSkillRings) flyBlades(blow, effect)
    else if (effect instanceof UniqueSkillCast) throwStrike(blow, effect.costTime)
    else land(blow)
  })
  effect.execute()
}

/** The last blade strikes. Where none could be drawn, the blow lands all the same. */
function flyBlades(blow: Blow, effect: UniqueSkillRings): void {
  const { panel, atk, def, log, pos, atkStage, defStage } = blow
  const blades: (MoviePlayer & HomingBullet)[] = effect._mvs
  const last = () => {
    land(blow)
    // The effect stays in _openings, so keepOpening can call its dispose once more later.
    effect.dispose()
  }
  if (!blades.length) last()
  for (const blade of blades) {
    blade.scaleFollow = true
    // Earlier blades carry no callback, so the blow lands once however many fly.
    const arrive = blade === blades.at(-1) ? last : null
    panel.oneBullet(log, atk, def, blade, arrive, effect.costTime, pos, atkStage, defStage)
  }
}

function throwStrike(blow: Blow, costTime: number): void {
  const { panel, atk, def, log, pos, atkStage, defStage } = blow
  // The attacker can leave the stage while the opening plays, and then there is nowhere to throw
  // from.
  if (!atk.stage) {
    land(blow)
    return
  }
  const strike = bulletAt(atk, panel.getJuexueMvName('shoot'))
  strike.play('1', 0)
  panel.oneBullet(log, atk, def, strike, () => land(blow), costTime, pos, atkStage, defStage)
  playSound(panel.getJuexueSound('shoot'))
}

export function releaseManual(blow: Blow): void {
  const { panel, atk, def, log, index, pos, atkStage, defStage, onHit } = blow
  const { _mijiDelegate: director } = panel
  if (!director || !isAtkMiji(log.cardEsoId)) {
    shoot(blow, plainLook)
    return
  }
  // The hit picture stands after plainLook, so it wins over one given there.
  Object.assign(blow.look, plainLook, { hit: secretSkillMovieName('hit', log.cardEsoId) })
  const opening = director.onHit(atk, def, onHit, log, index, pos, atkStage, defStage, () => land(blow))
  if (opening) keepOpening(panel, opening)
}
