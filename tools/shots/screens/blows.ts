import type { Page } from 'playwright'
import { enterMap } from '../maps'
import { stopTime } from '../moments'
import type { Screen } from '../screen'

/** Blows of the player fly and strike. */
async function strike(page: Page): Promise<void> {
  await enterMap(page, 'songjiang')
  await page.evaluate(async () => {
    const source = '/framework/ui/ui.ts'
    const { UI } = await import(/* @vite-ignore */ source)
    const panel = UI.getUIComponent('FightPanel')
    panel.monsterList.at(-1).onSelect()
    const isOnItsWay = () => panel._bullets.length > 1
    for (let i = 0; i < 300 && !isOnItsWay(); i++) await new Promise((next) => setTimeout(next, 30))
    await new Promise((next) => setTimeout(next, 60))
  })
  await stopTime(page)
}

/** What the player can release, with power for two ultimates; `runs` shows all three at work. */
const ownSkills =
  (runs = false, name = runs ? 'yangxiong' : 'shixiu') =>
  async (page: Page) => {
    await enterMap(page, name)
    await page.evaluate(async (runs) => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const { UI } = await load('/framework/ui/ui.ts')
      const { serverNow } = await load('/game/core/time/serverClock.ts')
      const { my } = UI.getUIComponent('FightPanel')
      const skill = runs && {
        1: { ts: serverNow() + 9 },
        2: { cd: serverNow() + 40 },
        3: { ts: serverNow() + 4 },
      }
      my.setUserInfo({
        _canJuexue: true,
        _canMiJi: true,
        group: 3,
        cardSkill: { atk: 6, def: 3 },
        cardSkillVal: 130,
        cardSkillOneCon: 50,
        token: { cId: 81003 },
        cardEso: { id: 1510803, du: 60 },
        ...(skill && { skill }),
      })
    }, runs)
    await page.waitForTimeout(1500)
  }

/** The player releases what makes his blows great, and the picture is taken `ms` after one of them. */
async function showBlow(page: Page, name: string, sect: number, manual = 0, ms = 560): Promise<void> {
  await enterMap(page, name)
  await page.evaluate(
    async ([sect, manual, ms]) => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const [{ UI }, { getUserField }, { put }, { serverNow }] = await Promise.all(
        [
          'framework/ui/ui',
          'game/core/player/userField',
          'framework/runtime/events',
          'game/core/time/serverClock',
        ].map((file) => load(`/${file}.ts`)),
      )
      const wait = (ms: number) => new Promise((next) => setTimeout(next, ms))
      const panel = UI.getUIComponent('FightPanel')
      Object.assign(getUserField(), { group: sect, cardSkill: { atk: 4, def: 1 }, cardEso: manual })
      panel.my.setUserInfo({ ...panel.my.getUserInfo, group: sect, cardEso: { id: manual, du: 50 } })
      put(manual ? 'fight_miji_start' : 'fight_juexue_start', 'atk', serverNow() + 30)
      const tId = panel.monsterList.at(-2).id
      const kind = manual ? { cardEsoId: manual } : { cardSkLv: 4 }
      const blow = { t: 1, fId: panel._myId, tId, hp: 1, ht: 888, ct: 1, ...kind }
      const strike = () => put('fight_push_fight', { sceneId: 'main_201', ua: 1, logs: [{ ...blow }] })
      // What it needs loads with the first one.
      strike()
      await wait(4000)
      strike()
      await wait(ms!)
    },
    [sect, manual, ms],
  )
  await stopTime(page)
}

/** The great blow of a sect, in a moment that shows most of it. */
const ultimate =
  (sect: number, names = ['shaolin', 'wudang', 'emeipai', 'gaibang', 'kunlun', 'tangmen']) =>
  (page: Page) =>
    showBlow(page, names[sect - 1]!, sect)

/** A blow of a secret manual. */
const manual = (id: number, ms: number) => (page: Page) => showBlow(page, `miji${id}`, 2, id, ms)

/** One for each way in which their blows open, with the moment that shows it. */
const manuals: [id: number, ms: number][] = [
  [1510401, 620],
  [1510402, 430],
  [1510602, 380],
  [1510609, 560],
  [1510612, 260],
  [1510803, 480],
  [1510804, 620],
  [1511004, 620],
]

export const screens: Screen[] = [
  { name: 'fight-blows', shows: 'FightPanel', steps: strike },
  ...[1, 2, 3, 4, 5, 6].map((sect) => ({
    name: `fight-ultimate-${sect}`,
    shows: 'FightPanel',
    steps: ultimate(sect),
  })),
  { name: 'fight-skills', shows: 'FightPanel', steps: ownSkills() },
  { name: 'fight-skills-run', shows: 'FightPanel', steps: ownSkills(true) },
  ...manuals.map(([id, ms]) => ({ name: `fight-manual-${id}`, shows: 'FightPanel', steps: manual(id, ms) })),
]
