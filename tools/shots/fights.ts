/*
 * Brings a player onto a map and stages moments of a fight for pictures. Most steps go through
 * enterMap, which logs in and jumps, and then run code in the page that loads the game's modules
 * by path and works on the open FightPanel. Blows and results are invented and sent as the game's
 * own events. Code in page.evaluate sees nothing of this module, so values go in as arguments and
 * small helpers are defined anew each time. Steps that catch something quick end with stopTime.
 */
import type { Page } from 'playwright'
import { goHome } from './login'

/** On the first map, as a player finds it. */
export async function enterMap(page: Page, name: string, key = 'main_201'): Promise<void> {
  await goHome(page, name)
  await jump(page, key)
}

/**
 * Needs a player who is logged in already. It asks once a second, up to 60 times, whether the
 * fight panel is ready, and goes on without an error if it is not; what follows then fails on the
 * missing panel or shows an unfinished one.
 */
export async function jump(page: Page, key: string): Promise<void> {
  await page.evaluate(async (scene) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { jumpTo } = await load('/game/world/router/jumpTo.ts')
    const { UI } = await load('/framework/ui/ui.ts')
    jumpTo(scene)
    // A busy machine takes its time.
    for (let second = 0; second < 60 && !UI.getUIComponent('FightPanel')?._isReady; second++)
      await new Promise((next) => setTimeout(next, 1000))
  }, key)
  // Added on top of the wait for the panel, so whatever appears just after entering has nine
  // seconds to pass.
  await page.waitForTimeout(9000)
}

/** The player has chosen the boss. */
export async function chooseBoss(page: Page): Promise<void> {
  await enterMap(page, 'linchong')
  await page.evaluate(async () => {
    const source = '/framework/ui/ui.ts'
    const { UI } = await import(/* @vite-ignore */ source)
    const panel = UI.getUIComponent('FightPanel')
    panel.selectTarget(panel.bossStatus().monster.id, panel._delegate.sceneId())
  })
  await page.waitForTimeout(1500)
}

/** Everybody who is there, with what can be done about them. */
export async function openFighters(page: Page): Promise<void> {
  await enterMap(page, 'likui')
  // A fixed spot on the page: a change of the viewport or the layout makes the click miss.
  await page.mouse.click(680, 36)
  await page.waitForTimeout(800)
}

/** How the player treats others. */
export async function openPattern(page: Page): Promise<void> {
  await enterMap(page, 'luzhishen')
  await page.evaluate(async () => {
    const [list, delegates] = ['/game/battle/list/patternSet.ts', '/game/world/delegates/standingIn.ts']
    const { PanelPatternSetSkin } = await import(/* @vite-ignore */ list!)
    const { standingIn } = await import(/* @vite-ignore */ delegates!)
    PanelPatternSetSkin.show('main_201', 0, standingIn())
  })
  await page.waitForTimeout(800)
}

/** Further buttons and the explanation of the place's experience. */
export async function openDrawer(page: Page): Promise<void> {
  await enterMap(page, 'zhutong')
  await page.mouse.click(698, 1560)
  await page.waitForTimeout(400)
  await page.mouse.click(260, 96)
  await page.waitForTimeout(800)
}

/** What moves quickly would be over before the picture is taken. */
async function stopTime(page: Page): Promise<void> {
  await page.evaluate(async () => {
    const source = '/engine/time/clock.ts'
    const { now, setClock } = await import(/* @vite-ignore */ source)
    // Read once before the clock is replaced. The new clock returns this same moment, while the
    // page's own timers go on.
    const moment = now()
    setClock(() => moment)
  })
}

/** Blows of the player fly and strike. */
export async function strike(page: Page): Promise<void> {
  await enterMap(page, 'songjiang')
  await page.evaluate(async () => {
    const source = '/framework/ui/ui.ts'
    const { UI } = await import(/* @vite-ignore */ source)
    const panel = UI.getUIComponent('FightPanel')
    panel.monsterList.at(-1).onSelect()
    // Waits for a second bullet in the air, at most 300 × 30 ms or nine seconds, and then carries
    // on either way.
    const isOnItsWay = () => panel._bullets.length > 1
    for (let i = 0; i < 300 && !isOnItsWay(); i++) await new Promise((next) => setTimeout(next, 30))
    await new Promise((next) => setTimeout(next, 60))
  })
  await stopTime(page)
}

/** What the player can release, with power for two ultimates; `runs` shows all three at work. */
export const ownSkills =
  (runs = false, name = runs ? 'yangxiong' : 'shixiu') =>
  async (page: Page) => {
    await enterMap(page, name)
    await page.evaluate(async (runs) => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const { UI } = await load('/framework/ui/ui.ts')
      const { serverNow } = await load('/game/core/time/serverClock.ts')
      const { my } = UI.getUIComponent('FightPanel')
      // Without runs this is false, and the spread below adds no skill at all. With it, the three
      // times lie ahead of the server's clock by different amounts, so that each skill is still
      // busy in the picture.
      const skill = runs && {
        1: { ts: serverNow() + 9 },
        2: { cd: serverNow() + 40 },
        3: { ts: serverNow() + 4 },
      }
      // 130 of power at 50 for each release is enough for two, with 30 left over.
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
      // The names on the left follow the order of the paths below, so both lists must change
      // together.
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
      // Sect and manual are set twice, in the player's data and in the fighter on the map. The
      // first takes the manual as a bare id, the second as an object with id and du.
      Object.assign(getUserField(), { group: sect, cardSkill: { atk: 4, def: 1 }, cardEso: manual })
      panel.my.setUserInfo({ ...panel.my.getUserInfo, group: sect, cardEso: { id: manual, du: 50 } })
      put(manual ? 'fight_miji_start' : 'fight_juexue_start', 'atk', serverNow() + 30)
      // The last monster but one, so the map must have at least two; with fewer this throws.
      const tId = panel.monsterList.at(-2).id
      // A manual of 0 means none: the blow then carries the level of the sect's skill instead,
      // just as the event above starts the ultimate and not the manual.
      const kind = manual ? { cardEsoId: manual } : { cardSkLv: 4 }
      const blow = { t: 1, fId: panel._myId, tId, hp: 1, ht: 888, ct: 1, ...kind }
      // Each strike sends a copy of its own, so a change to the fields of the first blow does not
      // reach the second.
      const strike = () => put('fight_push_fight', { sceneId: 'main_201', ua: 1, logs: [{ ...blow }] })
      // What it needs loads with the first one.
      strike()
      await wait(4000)
      strike()
      // Counted from the second strike; the clock stops right afterwards, so ms chooses the moment
      // of the blow that is seen.
      await wait(ms!)
    },
    [sect, manual, ms],
  )
  await stopTime(page)
}

/** The great blow of a sect, in a moment that shows most of it. */
export const ultimate =
  (sect: number, names = ['shaolin', 'wudang', 'emeipai', 'gaibang', 'kunlun', 'tangmen']) =>
  (page: Page) =>
    showBlow(page, names[sect - 1]!, sect)

/** A blow of a secret manual. */
export const manual = (id: number, ms: number) => (page: Page) => showBlow(page, `miji${id}`, 2, id, ms)

/** A recorded duel between two players, in its third round. */
export async function watchDuel(page: Page): Promise<void> {
  await goHome(page, 'guanzhong')
  await page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { FightReplayPanel } = await load('/game/battle/replay/fightReplayPanel.ts')
    const { getUserField } = await load('/game/core/player/userField.ts')
    const { uId, uNa: name } = getUserField()
    const fighter = { type: 1, lv: 30, hp: 900, maxHp: 900, equipMaster: 3, pos: 4 }
    const ps = [
      { ...fighter, id: uId, uId, name, group: 2, icon: 2 },
      { ...fighter, id: 7, uId: 7, name: '叶知秋', group: 5, icon: 4 },
    ]
    const blow = (fId: number, tId: number, hp: number) => ({ t: 1, fId, tId, hp, ht: 120 })
    // Four rounds of two blows, the player's first. The first round carries hp 780 and 840, the
    // second 660 and 720, each 120 lower than the one before.
    const logs = [780, 660, 540, 420].map((hp) => [blow(uId, 7, hp), blow(7, uId, hp + 60)])
    const { FightType } = await load('/game/shared/fight.ts')
    FightReplayPanel.show(FightType.arena, { fightResult: { ps, ms: [], logs } }, () => {})
    await new Promise((next) => setTimeout(next, 3400))
  })
}

/** A boss that belonged to the player has fallen; where guilds fight for it, with their ranking. */
export const bossResult = (isRanked: boolean) => async (page: Page) => {
  await enterMap(page, isRanked ? 'wuda' : 'wusong')
  await page.evaluate(async (isRanked) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { put } = await load('/framework/runtime/events.ts')
    const { UI } = await load('/framework/ui/ui.ts')
    const panel = UI.getUIComponent('FightPanel')
    const rank = (rank: number, name: string, score: number) => ({ id: rank, rank, name, score, flag: rank })
    const l = [
      rank(1, '武林盟', 912_000),
      rank(2, '听雨楼', 640_500),
      rank(3, '天涯阁', 98_700),
      rank(4, '铁剑会', 5100),
    ]
    // Replaced before the event is sent, so that the result finds this list when it asks the
    // panel. The player's own guild is the second, l[1].
    if (isRanked) panel.getRankList = () => ({ l, self: l[1], type: 1 })
    // The amounts grow by 40 from 3: five awards come as 3, 43, 83, 123 and 163.
    const awards = (ids: number[]) => ids.map((propId, at) => ({ propId, num: 3 + at * 40 }))
    const [awds, ownerAwds] = [awards([105, 101, 102, 971, 131]), awards([131, 102])]
    // Naming the player as owner makes it the player's boss.
    put('fight_push_over', { id: 99, owner: panel._myId, sceneId: 'main_201', awds, ownerAwds, phy: 5 })
  }, isRanked)
  await page.waitForTimeout(4500)
}

/** What shows in fights for a moment only, each in its best one. */
export const overlay = (name: 'entry' | 'kill' | 'chest' | 'change') => async (page: Page) => {
  await enterMap(page, `over${name}`)
  await page.evaluate(async (name) => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { UI } = await load('/framework/ui/ui.ts')
    const panel = UI.getUIComponent('FightPanel')
    // The first two players on the map. A kill needs both, an entry just the first, so the map
    // must not be empty of others.
    const [one, other] = panel.playerList.map((head: { getUserInfo: object }) => head.getUserInfo)
    const wait = (ms: number) => new Promise((next) => setTimeout(next, ms))
    const { ComponentType } = await load('/framework/ui/uiComponent.ts')
    // Looks for an open box with this skin every 200 ms, up to 100 times or 20 seconds, then gives
    // it 1.3 seconds to unfold. A banner that does not come raises no error.
    const banner = async (skin: string) => {
      const isOpen = () => UI.getUIComponentAll(ComponentType.Box).some((box: any) => box.skinName === skin)
      for (let tries = 0; tries < 100 && !isOpen(); tries++) await wait(200)
      await wait(1300)
    }
    if (name === 'entry') {
      const { showEntryTip } = await load('/game/battle/overlays/entryTips.ts')
      showEntryTip({ ...one, group: 3 })
      await banner('ViewMainFightComingSkin')
    } else if (name === 'kill') {
      const { showKillTip } = await load('/game/battle/overlays/killTips.ts')
      showKillTip(one, other)
      await banner('ViewMainFightInfoSkin')
    } else if (name === 'chest') {
      const { openBossChest } = await load('/game/battle/overlays/bossChest.ts')
      openBossChest([{ propId: 131, num: 2 }])
      await wait(5500)
    } else {
      const { cache } = await load('/framework/data/cache.ts')
      // The values of du fall by 25 from one skin to the next: 90, 65, 40, 15. The list must be in
      // the cache before the view opens.
      const skins = [80111, 80112, 80113, 80115].map((id, at) => ({ id, du: 90 - 25 * at }))
      cache.set('ArmSkin.getList', { l: skins })
      const { ArmSceneChangeSkin } = await load('/game/battle/change/armSceneChange.ts')
      ArmSceneChangeSkin.show()
      await wait(1200)
    }
  }, name)
}

/** Somebody has felled the player. */
export async function ownDeath(page: Page): Promise<void> {
  await enterMap(page, 'lujunyi')
  await page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { put } = await load('/framework/runtime/events.ts')
    const { UI } = await load('/framework/ui/ui.ts')
    const panel = UI.getUIComponent('FightPanel')
    // Set before the blow, so that the death it causes already finds the 3.
    panel._delegate.maxRebornTime = () => 3
    // Another player is preferred as the one who strikes; on a map without any, the last monster
    // takes the part.
    const fId = panel.playerList[0]?.id ?? panel.monsterList.at(-1).id
    // With hp 0 for the player's own id, this blow is the deadly one.
    const blow = { t: 1, fId, tId: panel._myId, hp: 0, ht: 90 }
    put('fight_push_fight', { sceneId: 'main_201', ua: 1, logs: [blow] })
  })
  await page.waitForTimeout(2500)
}

/** The name of a map, just after it was entered. */
export async function mapTitle(page: Page): Promise<void> {
  await enterMap(page, 'gaoqiu')
  await page.evaluate(async () => {
    const source = '/game/battle/overlays/mapTitle.ts'
    const { showMapTitle } = await import(/* @vite-ignore */ source)
    // Shown afresh by hand, since enterMap has already waited nine seconds. The clock stops 800 ms
    // later, with the title still up.
    showMapTitle('枫桥渡口')
    await new Promise((next) => setTimeout(next, 800))
  })
  await stopTime(page)
}
