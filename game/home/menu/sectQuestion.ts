/*
 * Decides whether the player may go on to his sect, and asks him first when he would give up a
 * fight for it. With nothing to ask, the promise settles to true without a box.
 */
import { tr } from '../../../framework/data/locale'
import { kindOf } from '../../core/fight/fightKinds'
import { getUserField } from '../../core/player/userField'
import { whileInSession } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { getSessionValue } from '../../core/session/sessionValues'
import { colorHtml } from '../../core/view/format'
import { standingIn } from '../../world/delegates/standingIn'

/** Whoever goes to his sect gives up the fight that he is in. */
export async function wantsToLeaveFight(): Promise<boolean> {
  const fight = standingIn()
  const isSent = getSessionValue('guide_click_group') === 1
  if (!fight || isSent || !getUserField('group') || !kindOf(fight.fightType()).asksBeforeSect) return true
  const place = colorHtml(tr(fight.name()), 0xc15603)
  const text = tr('main@backToMyGroupConfirm', { 0: place })
  // Any answer other than 'yes' counts as no.
  return (await whileInSession(screens.confirm({ text }))) === 'yes'
}
