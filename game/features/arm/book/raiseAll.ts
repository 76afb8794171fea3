/*
 * Turns one tap into up to two requests, bt.f for the boxes and then bt.e for the chips, and tells
 * the player what came of them. Each request that is answered leaves the display of levels and
 * power locked, and tellEffects has to follow once for each. News of raised treasures comes first,
 * the list of decomposed ones after a delay.
 */
import { tr } from '../../../../framework/data/locale'
import { functions } from '../../../../framework/runtime/functions'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { AnswerTo, Asked } from '../../../core/net/replies'
import { OpenModule } from '../../../core/openers/openModule'
import { lockedRequest } from '../../../core/player/lockedRequest'
import { UserInfoService } from '../../../core/player/userInfoService'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { ArmBookLvUpState, ArmBookModel } from '../../../models/arm/armBookModel'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { clearBookNewFlags } from '../bookNews'
import { afterNews, showBookDecompose } from '../detail/decompose'
import { nameOf } from './texts'

/**
 * True if at least one of the two checks, activating or levelling up, reports that nothing stands
 * in the way.
 */
export const canRise = (entry: ArmBookModel): boolean =>
  [entry.canActive(), entry.canLvUp()].includes(ArmBookLvUpState.DEFAULT)

/** Opens all boxes of treasures, then spends all their chips. Without any it leads to where they come from. */
export async function raiseAll(): Promise<void> {
  let opened: AnswerTo<'bt.f'> | undefined
  let raised: AnswerTo<'bt.e'> | undefined
  if (ArmBookModel.getAll().some((entry) => entry.canUseBox())) {
    opened = await ask('bt.f')
    if (!opened) return
  }
  // Asked after the boxes are open, so that what they brought is counted too.
  if (ArmBookModel.getAll().some(canRise)) {
    raised = await ask('bt.e')
    // Releases the lock of bt.f, whether or not bt.e was answered; the release further down is for
    // the last request that was.
    if (opened) tellEffects()
    if (!raised) return
  }
  // A failed request has returned by now, so neither reply means there was nothing to open or
  // spend.
  if (!opened && !raised) {
    await OpenModule.openTreasure()
    return
  }
  tellEffects()
  clearBookNewFlags()
  const boxes = opened?.awds ?? []
  announce([...boxes.map(({ propId }) => propId), ...(raised?.ids ?? [])])
  if (raised) {
    showBookDecompose(raised, afterNews)
    return
  }
  await whileInSession(functions.delay(afterNews))
  showBookDecompose({ awds: boxes.filter(({ toId }) => toId) })
}

/** Levels and power that one of the requests has brought. */
const tellEffects = () => singleton(UserInfoService).lockChange(false)

async function ask<A>(route: Asked<A>): Promise<AnswerTo<A> | undefined> {
  const reply = await whileInSession(lockedRequest<A>(route))
  if (!reply) tooltipTR('main@networkError')
  return reply
}

function announce(ids: readonly number[]): void {
  // A treasure may come from a box and be raised as well; the set leaves one line for it.
  const lines = [...new Set(ids)].flatMap((id) => {
    const entry = ArmBookModel.get(id)
    if (!entry) return []
    const tail = tr('arm@tip15', { ...nameOf(entry), num: entry.lv })
    return { mixed: true as const, propId: id, head: 'arm@tip21', tail }
  })
  FlyPropItem.show(lines)
}
