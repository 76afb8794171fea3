import type { Page } from 'playwright'
import { LEADER, MEMBER, type Role } from '../../game/shared/guild/roles'
import { MOST_APPLICATIONS } from '../../game/shared/guild/settings'
import type { ControlAnswer, ControlCommand } from '../../server/control'
import type { Guild } from '../../server/features/guilds'
import { CONTROL_PATH } from '../../server/testing/script'
import { openWindow, playerId } from './inGame'
import { closeBoxes, command, goGrown } from './player'

declare const ombrel: any

interface Standing {
  /** The player's place; one of the neighbours leads if he does not. */
  role?: Role
  lv?: number
  player?: object
  set?: Partial<Guild>
}

const MOST_MATES = 12
/** So many at least would like to join. */
const APPLICANTS = 3

/** At home, as a member of a guild to which most neighbours belong; the others would like to. */
export async function goGuild(page: Page, name: string, standing: Standing = {}): Promise<void> {
  const { role = LEADER, lv = 42, player = {}, set = {} } = standing
  await goGrown(page, name, lv, player)
  const uId = await playerId(page)
  const guild = `${name.slice(0, 3)}盟`
  const control = async (data: ControlCommand): Promise<ControlAnswer> => {
    const answer = await page.request.post(new URL(CONTROL_PATH, page.url()).href, { data })
    return answer.json()
  }
  const { players } = await control({})
  const { sId } = players.find((one) => one.uId === uId)!
  const mates = players
    .filter((one) => one.sId === sId && one.uId !== uId && !one.online)
    .map((one) => one.uId)
  const applications = mates
    .splice(Math.min(MOST_MATES, mates.length - APPLICANTS))
    .slice(0, MOST_APPLICATIONS)
    .map((one) => ({ uId: one, time: 0 }))
  for (const one of [uId, ...mates]) await control({ player: { uId: one, guild } })
  const members = Object.fromEntries(mates.map((one, at) => [one, [2, 3, MEMBER][Math.min(at, 2)] as Role]))
  if (role !== LEADER) members[mates.at(-1)!] = LEADER
  for (const one of mates) if (members[one] === role) members[one] = MEMBER
  await command(page, {
    guild: {
      name: guild,
      set: { lv: 3, exp: 420, applications, ...set, members: { ...members, [uId]: role } },
    },
  })
  if (set.formation) await command(page, { player: { set: { tactics: set.formation } } })
  // The bundle brings its texts and skins along, and shows a box when it is there.
  await openWindow(page, 'openNewJinLan', 'build')
  await page.waitForFunction(() => ombrel.UI.hasUIComponent(4))
  await closeBoxes(page)
}

/** The same, then one of the guild's views. */
export const openGuild =
  (name: string, file: string, view: string, standing?: Standing, then?: (page: Page) => Promise<void>) =>
  async (page: Page): Promise<void> => {
    await goGuild(page, name, standing)
    await page.evaluate(
      async ([file, view]) => {
        const load = (from: string) => import(/* @vite-ignore */ from)
        const { UI } = await load('/framework/ui/ui.ts')
        const { [view!]: View } = await load(`/game/features/newjinlan/${file}.ts`)
        if (View.show) await View.show()
        else UI.openBox(new View())
      },
      [file, view],
    )
    await page.waitForTimeout(2500)
    await then?.(page)
  }
