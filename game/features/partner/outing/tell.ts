import { resources } from '../../../../engine/resource/resourceManager'
import { getConfig } from '../../../../framework/data/tables'
import { UI } from '../../../../framework/ui/ui'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { inSession } from '../../../core/session/onSessionEnd'
import type { OutingStory } from '../../../shared/growth/rows/partner'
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

const TOLD = 'outings_told'

/** Each of her stories, before the first comes again. */
function nextStory(npc: number): OutingStory | undefined {
  const row = getConfig('npc_partner_invite_json', npc)
  if (!row) return undefined
  const told = getGameSetValue<Record<number, number>>(TOLD, {})
  const at = told[npc] ?? 0
  setGameSetValue(TOLD, { ...told, [npc]: at + 1 })
  const stories = [row, ...(row.more ?? [])]
  return stories[at % stories.length]
}

/** The outing as a story: talk, the sight of her, what it brought, and the dish that she cooks now. */
export async function tellOuting(outing: Outing, behindClouds = false): Promise<void> {
  const { npc, time } = outing
  const story = nextStory(npc)
  if (behindClouds) await withCloudLoading(Promise.resolve())
  await new Promise<void>((resolve) => {
    const end = () =>
      void withCloudLoading(load('mask_partner_show')).then(() => {
        UI.remove(talk)
        resolve()
      })
    const talk: PartnerInviteTalkView = new PartnerInviteTalkView(npc, end, story)
    UIOpen.openBox(talk)
  })
  await closed(UIOpen.openBox(new PartnerInviteShowView(npc, story)))
  await closed(PartnerInviteResultBox.show([outing]))
  if (!time) return
  lockTouchFor(500)
  PartnerCookingBox.show(outing)
}
