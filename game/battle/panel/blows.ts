import type { Point } from '../../../engine/display/geometry'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { FighterId, FightHeadType, FightLogPush } from '../../shared/fight'
import type { PlayedLog, Speech } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

// From a push to the records

export function oneFight(_panel: FightPanel, _push: FightLogPush): void {}
export function actAttackItem(_panel: FightPanel, _log: PlayedLog, _delay: number): void {}

export function beforeFight(_panel: FightPanel, _log: PlayedLog): boolean | undefined {
  return undefined
}

export function underAttack(_panel: FightPanel, _push: FightLogPush): void {}
export function dieNoNotice(_panel: FightPanel, _id: FighterId): void {}
export function fightTargetNone(_panel: FightPanel, _ids: FighterId[]): void {}

export function isFighting(_panel: FightPanel, _type: FightHeadType): boolean {
  return false
}

export function removeLock(_panel: FightPanel): void {}

// From a blow to the screen

export function oneHit(
  _panel: FightPanel,
  _sceneId: string,
  _atk: FightHeadBase | null,
  _def: FightHeadBase,
  _onHit: () => void,
  _log: PlayedLog,
  _index: number,
): void {}

export function oneBullet(
  _panel: FightPanel,
  _log: PlayedLog,
  _atk: FightHeadBase,
  _def: FightHeadBase,
  _bullet: MoviePlayer,
  _arrive: (() => void) | null,
  _cost: number,
  _target: Point,
  _atkStage: Point,
  _defStage: Point,
): void {}

export function getBulletTargetPos(_head: FightHeadBase, point: Point): Point {
  return point
}

export function setHurtContainer(_panel: FightPanel, _own: boolean): void {}

// Rage and words

export function isViolent(_head: FightHeadBase): boolean {
  return false
}

export function setViolent(_panel: FightPanel, _announce: boolean): void {}
export function randomShout(_panel: FightPanel, _log: PlayedLog, _cards: number[]): void {}
export function skillShout(_panel: FightPanel, _shout: Speech): void {}

export function showTalk(
  _panel: FightPanel,
  _speech: Speech,
  _byUid: boolean,
  _ms: number,
  _side: string,
): void {}

export function talkDirChange(_panel: FightPanel, _head: FightHeadBase, _place: { x: number }): void {}
