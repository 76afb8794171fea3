import { tween } from '../../../engine/time/tween'
import { tr } from '../../../framework/data/locale'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import { display } from '../../../framework/runtime/display'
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
} from '../../models/jueXueRules'
import type { FighterId, SkillKind, SkillState } from '../../shared/fight'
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
  if (!isFree(panel, side, sceneId) || (side === 'atk' && lacksTarget(panel))) return
  panel._skillTypeMap[side] = 1
  const reply = await panel._delegate.actSkill(side === 'atk' ? 1 : 3)
  if (!isReply<{ ts: number }>(reply as { ts: number })) panel._skillTypeMap[side] = 0
  else if (panel.isEnter) {
    statClick(ModuleClickEvent.juexueRelease)
    put(FightEvents.fight_juexue_start, side, (reply as { ts: number }).ts)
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
  const rest = (panel._meInfo?.skill?.[2]?.cd ?? 0) - serverNow()
  if (rest > 0) {
    screens.tooltip(tr('main@mijiCd', { 0: rest }))
    return
  }
  if (isAtkMiji(role.cardEso?.id) && lacksTarget(panel)) return
  panel._mijiTypeMap[side] = 1
  const reply = await panel._delegate.actMiji()
  if (!isReply<{ ts: number }>(reply as { ts: number })) panel._mijiTypeMap[side] = 0
  else if (panel.isEnter) put(FightEvents.fight_miji_start, side, (reply as { ts: number }).ts)
}

// The ultimate runs

/** The last moments are still to be seen. */
const rest = 500

const msUntil = (end: number) => (end - serverNow()) * 1000 + rest

/** The reply and a push may both tell of it: the later one takes over. */
export function juexueStart(panel: FightPanel, side: SkillSide, end: number): void {
  panel.juexueEnd(side)
  panel._skillTypeMap[side] = 1
  const timer = setTimeout(() => panel.juexueEnd(side), null, msUntil(end))
  if (side === 'def') {
    panel._juexueDefTick = timer
    return
  }
  panel._juexueTick = timer
  panel._juexueMovie = addGround(panel)
  panel._envMovie = addBackdrop(panel)
  if (isVisibleOnStage(panel)) playSound(panel.getJuexueSound('ready'))
}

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

/** At the feet of the player's head, behind it. */
function addGround(panel: FightPanel) {
  const { grp_bottom: group, my, storyNode } = panel
  if (!group || !my) return null
  const movie = Movie.create(panel.getJuexueMvName('ready'))
  const index = panel.getChildIndex(group)
  const place = { x: group.x + my.x, y: group.y + my.y + 150 }
  const stagePlace = panel.toGlobal(place.x, place.y)
  const layer = storyNode ?? panel
  Object.assign(movie, storyNode ? storyNode.toLocal(stagePlace.x, stagePlace.y) : place, { atLast: true })
  movie.touchEnabled = movie.touchChildren = false
  layer.addChildAt(movie, Math.max(0, Math.min(index, layer.numChildren)))
  movie.once(MovieEvent.COMPLETE, () => movie.play('2', 0))
  movie.play('1', 1)
  return movie
}

const lowestScreen = 1334
/** Sects from this one on have a brighter light. */
const bright = 3

/** Over the whole stage; it goes with the scene when that is covered. */
function addBackdrop(panel: FightPanel) {
  const { stage, stageW, stageH } = display
  const movie = Movie.create(panel.getJuexueMvName('env'))
  const ratio = stageH / lowestScreen
  Object.assign(movie, { x: stageW / 2, y: stageH / 2, alpha: 0, visible: !!isVisibleOnStage(panel) })
  if (ratio > 1) movie.scaleY = ratio
  else movie.scaleX = 1 / ratio
  movie.touchEnabled = movie.touchChildren = false
  stage.addChild(movie)
  movie.play('1', 0)
  tween(movie).to({ alpha: getUserField('group') >= bright ? 0.6 : 1 }, 1000)
  return movie
}

/** Heads and the light around them stand still while nobody sees them. */
export function dbVisible(panel: FightPanel): void {
  const isShown = !!isVisibleOnStage(panel)
  if (panel._envMovie) panel._envMovie.visible = isShown
  for (const head of [...panel.monsterList, ...panel.playerList, panel.my])
    if (isShown) head?.resume()
    else head?.pause()
}

// Names

export const getJuexueMvName = (stage: string, group?: number, level?: number): string =>
  getJueXueMovie(stage as UltimateStage, group, level)

export const getJuexueSound = (stage: string, group?: number, _level?: number): string =>
  getJueXueSound(stage as UltimateStage, group)

export const isHighJuexue = (level = getUserField('cardSkill')?.atk): boolean => isJueXueFullEffect(level)

export function setSkillProperty(
  role: Fighter | null | undefined,
  kind: SkillKind,
  key: keyof SkillState,
  value: number,
): void {
  if (!role) return
  role.skill ??= {}
  const state = (role.skill[kind] ??= {})
  state[key] = value
}
