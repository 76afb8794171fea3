import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { command, goGrown, opened, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** The plan of a battle that has been going on for some minutes, or is over by now, for a member of a guild. */
const open =
  (name: string, id = 'guildBattle', isOver = false) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, 42, { guild: '听雪楼' })
    const start = (await serverTime(page)) - 200
    const setRound = (end: number) => {
      const times = { start, end, awardStart: end, awardEnd: end + 4500 }
      return command(page, { activities: [{ id, idx: start, cId: 1, lv: 30, ...times }] })
    }
    await setRound(start + 1800)
    // Rivals gain something now and then.
    for (let minute = 0; minute < 6; minute++) {
      await command(page, { clock: { advance: 31_000 } })
      await page.waitForTimeout(600)
    }
    if (isOver) await setRound(start + 190)
    await page.evaluate(async () => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const { singleton } = await load('/framework/runtime/singleton.ts')
      const { UserInfoService } = await load('/game/core/player/userInfoService.ts')
      // The page counts from the time that it heard last.
      await singleton(UserInfoService).doSync()
      const { GuildBattleData } = await load('/game/features/guildBattle/plan/guildBattleData.ts')
      // The page about places would lie over everything.
      GuildBattleData.Instance.isOpenDetail = false
    })
    await openWindow(page, 'openGuildBattle', 'begin', id)
    await page.waitForTimeout(6000)
  }

/** On one of its maps, by its button on the plan. */
const enter =
  (name: string, at: number, then?: (page: Page) => Promise<void>, id = 'guildBattle') =>
  async (page: Page): Promise<void> => {
    await open(name, id)(page)
    await tapPart(page, `btn_${id === 'guildBattle' ? '' : 'cross_'}${at}`, 7000)
    await then?.(page)
  }

/** Whoever stands there falls, and the player takes his place. */
const take = async (page: Page): Promise<void> => {
  const holder = await page.evaluate(() => {
    const { ps } = ombrel.UI.getUIComponent('FightPanel')._data
    return ps.find(({ status }: { status?: number }) => status)?.uId as number | undefined
  })
  if (holder) await command(page, { fight: { who: holder, set: { hp: 0 } } })
  await page.evaluate(() => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    return panel._delegate.selectTarget(-1, false)
  })
  await page.waitForTimeout(9000)
}

/** By the button, after the question: the plan is there again, and the world beneath it. */
const leave = async (page: Page): Promise<void> => {
  await tapPart(page, 'btn_back')
  await tapPart(page, 'yesBtn', 5000)
}

/** The battle ends while its plan lies over the arena. */
const end = async (page: Page): Promise<void> => {
  await tapPart(page, 'btn_goto', 3000)
  const { id, idx, cId, start } = await page.evaluate(() => ombrel.cache.get('Activity.getList', 'l')[0])
  const end = (await serverTime(page)) - 5
  const times = { start, end, awardStart: end, awardEnd: end + 4500 }
  await command(page, { activities: [{ id, idx, cId, lv: 30, ...times }] })
  await opened(page, 'GuildBattleResultBox')
}

export const screens: Screen[] = [
  { name: 'guild-battle', shows: 'GuildBattleMainPanel', steps: open('guansheng') },
  { name: 'guild-battle-cross', shows: 'GuildBattleMainPanel', steps: open('qinming', 'crossGuildBattle') },
  {
    name: 'guild-battle-result',
    shows: 'GuildBattleResultBox',
    steps: open('huyanzhuo', 'guildBattle', true),
  },
  { name: 'guild-arena', shows: 'GuildBattleFightScene', steps: enter('xuning', 5) },
  { name: 'guild-arena-held', shows: 'GuildBattleFightScene', steps: enter('suochao', 3, take) },
  {
    name: 'guild-arena-cross',
    shows: 'GuildBattleFightScene',
    steps: enter('zhangqing', 4, undefined, 'crossGuildBattle'),
  },
  { name: 'guild-arena-left', shows: 'GuildBattleMainPanel', steps: enter('dongping', 3, leave) },
  { name: 'guild-arena-over', shows: 'GuildBattleResultBox', steps: enter('yanqing', 4, end) },
  { name: 'guild-peace', shows: 'GuildBattlePeaceScene', steps: enter('daizong', 0) },
]
