import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { Talk } from '../fighter'
import type { FightHeadBase, TalkSide } from './fightHeadBase'

export function talkScale({ scaleX, parent }: FightHeadBase): number {
  return 1 / (scaleX * (parent?.scaleX ?? 1))
}

export function oneTalk(
  _head: FightHeadBase,
  _text: Talk,
  _side: TalkSide,
  _ms: number,
  _done?: () => void,
): Disposable {
  return { dispose() {} }
}

export function longTalk(_head: FightHeadBase, _text: Talk, _side: TalkSide): void {}
export function changeTalkDir(_head: FightHeadBase, _side: TalkSide): void {}
export function hideTalk(_head: FightHeadBase): void {}

export function jinlanTalk(
  _head: FightHeadBase,
  _text: Talk,
  _bottom: number,
  _right: number,
  _ms: number,
  _done?: () => void,
): void {}

export function skillShout(_head: FightHeadBase, _text: string, _own: boolean): void {}
export function setCompToLayer(_head: FightHeadBase, _part: DisplayObject, _toLayer: boolean): void {}
