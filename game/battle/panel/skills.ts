/*
 * Releases the player's ultimate and manual on a fight panel and runs the show of the ultimate.
 * act_skill and act_miJi mark a side as busy in _skillTypeMap or _mijiTypeMap, ask the delegate,
 * and announce a good reply by an event with the server's ts. juexueStart and juexueEnd own the
 * timers and movies of the ultimate; a start first ends what runs on its side. The rest pauses
 * heads while the panel is out of sight, finds movie and sound names, and writes skill state into
 * a fighter.
 */
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { playSound } from '../../core/audio/sounds'
import { FightEvents } from '../../core/fight/fightEvents'
import { isReply } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { ModuleClickEvent } from '../../core/report/statEvents'
import { statClick } from '../../core/report/statReport'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { disposeNull } from '../../core/view/delays'
import { isVisibleOnStage } from '../../core/view/layout'
import {
  getJueXueMovie,
  getJueXueSound,
  isJueXueFullEffect,
  type UltimateStage,
} from '../../models/newWuxue/jueXueRules'
import type { FighterId, SkillKind, SkillState } from '../../shared/fight'
import { addBackdrop, addGround, playThen } from '../effects/lights'
import { isAtkMiji } from '../effects/manuals/manualNames'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

export type SkillSide = 'atk' | 'def'

// Released by the player

/** One of a side runs at a time: the ultimate or the manual. */
function isFree(
  { _delegate, _skillTypeMap, _mijiTypeMap }: FightPanel,
  side: SkillSide,
  sceneId: string,
): boolean {
  // A tap meant for a scene already left does nothing. With _skillTypeMap.atk at 1 neither
  // ultimate nor manual starts on 'atk', while 'def' stays open.
  return sceneId === _delegate.sceneId() && !_skillTypeMap[side] && !_mijiTypeMap[side]
}

function lacksTarget({ _myTarget: target }: FightPanel): boolean {
  const isNobody = typeof target === 'number' && target <= 0
  if (isNobody) screens.tooltip(tr('main@juexueNoTarget'))
  return isNobody
}

export async function act_skill(
  panel: FightPanel,
  side: SkillSide,
  _id: FighterId,
  sceneId: string,
  _role: Fighter,
  _head: FightHeadBase,
): Promise<void> {
  // The target is checked last because lacksTarget shows a tip; the defending side needs no
  // target.
  if (!isFree(panel, side, sceneId) || (side === 'atk' && lacksTarget(panel))) return
  // Set before the await, so a second tap during the request stops at isFree; a failed reply sets
  // it back to 0.
  panel._skillTypeMap[side] = 1
  const reply = await panel._delegate.actSkill(side === 'atk' ? 1 : 3)
  if (!isReply(reply)) panel._skillTypeMap[side] = 0
  else if (panel.isEnter) {
    statClick(ModuleClickEvent.juexueRelease)
    put(FightEvents.fight_juexue_start, side, reply.ts)
  }
}

export async function act_miJi(
  panel: FightPanel,
  side: SkillSide,
  _id: FighterId,
  sceneId: string,
  role: Fighter,
  _head: FightHeadBase,
): Promise<void> {
  if (!isFree(panel, side, sceneId)) return
  // Seconds left by the server's clock: a cd of 1030 at 1000 gives 30 and the tip, an absent cd
  // gives a negative number. This local hides the module's rest, which is in milliseconds.
  const rest = (panel._meInfo?.skill?.[2]?.cd ?? 0) - serverNow()
  if (rest > 0) {
    screens.tooltip(tr('main@mijiCd', { 0: rest }))
    return
  }
  if (isAtkMiji(role.cardEso?.id) && lacksTarget(panel)) return
  panel._mijiTypeMap[side] = 1
  const reply = await panel._delegate.actMiji()
  if (!isReply(reply)) panel._mijiTypeMap[side] = 0
  else if (panel.isEnter) put(FightEvents.fight_miji_start, side, reply.ts)
}

// The ultimate runs

/** The last moments are still to be seen. */
const rest = 500

/**
 * The end is in server seconds, the result in milliseconds: 1010 at 1000 gives 10500.
 */
const msUntil = (end: number) => (end - serverNow()) * 1000 + rest

/** The reply and a push may both tell of it: the later one takes over. */
export function juexueStart(panel: FightPanel, side: SkillSide, end: number): void {
  // Must come before the flag is set, since it clears it; it also drops the older timer, which
  // would otherwise cut the new run short.
  panel.juexueEnd(side)
  panel._skillTypeMap[side] = 1
  const timer = setTimeout(() => panel.juexueEnd(side), null, msUntil(end))
  if (side === 'def') {
    panel._juexueDefTick = timer
    return
  }
  panel._juexueTick = timer
  panel._juexueMovie = addGround(panel, panel.getJuexueMvName('ready'))
  if (panel._juexueMovie) playThen(panel._juexueMovie, '1', '2')
  const light = getUserField('group') >= bright ? 0.6 : 1
  panel._envMovie = addBackdrop(panel, panel.getJuexueMvName('env'), '1', light)
  if (isVisibleOnStage(panel)) playSound(panel.getJuexueSound('ready'))
}

/**
 * Takes one side or several joined by '&', as in 'atk&def'; any part but 'def' clears the
 * attacking side.
 */
export function juexueEnd(panel: FightPanel, sides: string): void {
  for (const side of sides.split('&') as SkillSide[]) {
    panel._skillTypeMap[side] = 0
    if (side === 'def') panel._juexueDefTick = disposeNull(panel._juexueDefTick)
    else {
      panel._juexueTick = disposeNull(panel._juexueTick)
      panel._juexueMovie = disposeNull(panel._juexueMovie)
      panel._envMovie = disposeNull(panel._envMovie)
    }
  }
}

/** Sects from this one on have a brighter light. */
const bright = 3

/** Heads and the light around them stand still while nobody sees them. */
export function dbVisible(panel: FightPanel): void {
  const isShown = !!isVisibleOnStage(panel)
  if (panel._envMovie) panel._envMovie.visible = isShown
  panel._mijiDelegate?.showLight(isShown)
  for (const head of [...panel.monsterList, ...panel.playerList, panel.my])
    if (isShown) head?.resume()
    else head?.pause()
}

// Names

export const getJuexueMvName = (stage: string, group?: number, level?: number): string =>
  getJueXueMovie(stage as UltimateStage, group, level)

export const getJuexueSound = (stage: string, group?: number, _level?: number): string =>
  getJueXueSound(stage as UltimateStage, group)

/**
 * Without a level, or with undefined, the player's own counts.
 */
export const isHighJuexue = (level = getUserField('cardSkill')?.atk): boolean => isJueXueFullEffect(level)

export function setSkillProperty(
  role: Fighter | null | undefined,
  kind: SkillKind,
  key: keyof SkillState,
  value: number,
): void {
  // Without a role nothing happens; otherwise the skill map and the entry of this kind are created
  // when absent, and the role is changed in place.
  if (!role) return
  role.skill ??= {}
  const state = (role.skill[kind] ??= {})
  state[key] = value
}
