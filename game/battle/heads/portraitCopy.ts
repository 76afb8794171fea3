/*
 * Builds a separate portrait from the record that a head holds, with touch switched off and the
 * usual head scale.
 */
import { Component } from '../../../framework/ui/component'
import { setSkin } from '../../../framework/ui/setSkin'
import { setHeadView } from '../../core/view/heads'
import type { FightHeadBase } from './fightHeadBase'
import { HEAD_SCALE } from './looks'
import type { Portrait } from './parts'

/** The fighter's portrait once more, by itself. */
export function copyPortrait({ getUserInfo: role }: FightHeadBase): Component {
  const copy = new Component() as Component & Portrait
  setSkin(copy, 'FightPortraitSkin')
  copy.touchEnabled = false
  copy.__headScale__ = HEAD_SCALE
  // The head must hold a record already; the assertion checks nothing at run time.
  setHeadView(copy, role!)
  return copy
}
