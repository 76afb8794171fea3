import { resources } from '../../../../engine/resource/resourceManager'
import { UI } from '../../../../framework/ui/ui'
import { inSession } from '../../../core/session/onSessionEnd'
import type { Outing } from '../../../shared/outings'
import { closed } from '../../../ui/growth/closed'
import { withCloudLoading, withLoading } from '../../../ui/loading/withLoading'
import { lockTouchFor } from '../../../ui/views/touchLock'
import { UIOpen } from '../../../ui/views/uiOpen'
import { PartnerCookingBox } from './partnerCookingBox'
import { PartnerInviteResultBox } from './partnerInviteResultBox'
import { PartnerInviteRoulette } from './partnerInviteRoulette'
import { PartnerInviteShowView } from './partnerInviteShowView'
import { PartnerInviteTalkView } from './partnerInviteTalkView'

/** A movie that cannot be had only means that less is to be seen. */
const load = (movie: string): Promise<unknown> =>
  withLoading(
    Promise.allSettled([
      resources.load(`${movie}_ske_json`),
      resources.load(`${movie}_tex_json`),
      resources.load(`${movie}_tex_png`),
    ]),
  )

/** Lets the cards find out who comes along. */
export async function draw(npc: number): Promise<void> {
  await load('partner_draw')
  await new Promise<void>((resolve) => {
    PartnerInviteRoulette.show(npc, inSession(resolve))
  })
}

/** The outing as a story: talk, the sight of her, what it brought, and the dish that she cooks now. */
export async function tellOuting(outing: Outing, behindClouds = false): Promise<void> {
  const { npc, time } = outing
  if (behindClouds) await withCloudLoading(Promise.resolve())
  await new Promise<void>((resolve) => {
    const talk: PartnerInviteTalkView = new PartnerInviteTalkView(npc, () => {
      void withCloudLoading(load('mask_partner_show')).then(() => {
        UI.remove(talk)
        resolve()
      })
    })
    UIOpen.openBox(talk)
  })
  await closed(UIOpen.openBox(new PartnerInviteShowView(npc)))
  await closed(PartnerInviteResultBox.show([outing]))
  if (!time) return
  lockTouchFor(500)
  PartnerCookingBox.show(outing)
}
