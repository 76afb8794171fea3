/*
 * Shows the fight panel and what appears over it, from menus and lists to results, deaths and
 * short notices. Screens that need a map enter one first and then go on by taps or by running code
 * in the page. That code imports the game's own modules by path, and so works on the same panel
 * and event instances as the running game. Many events are fed in on the page alone instead of
 * being fought out on the server. Notices that soon vanish go through catchView, which gets the
 * trigger as a function and doesn't depend on a fixed pause afterwards.
 */
import type { Page } from 'playwright'
import { type Opener, openWindow } from '../inGame'
import { goHome } from '../login'
import { crowd, enterMap, jump } from '../maps'
import { catchView } from '../moments'
import { goGrown, tapPart } from '../player'
import { rest } from '../rest'
import type { Screen } from '../screen'

declare const ombrel: any

/** The player has chosen the boss, among many others. */
async function chooseBoss(page: Page): Promise<void> {
  // Bosses hide from newcomers whom no quest has led to them.
  await goGrown(page, 'linchong', 25, { set: { mainTask: { id: 60, do: 0 } } })
  // The crowd is called after the jump, so that it gathers in the map where the boss is.
  await jump(page, 'main_601')
  await crowd(page)
  await page.evaluate(async () => {
    const source = '/framework/ui/ui.ts'
    const { UI } = await import(/* @vite-ignore */ source)
    const panel = UI.getUIComponent('FightPanel')
    // The boss comes from the panel's own status, so no id needs to be known here. It must already
    // be in the map, or there is no monster to read an id from.
    panel.selectTarget(panel.bossStatus().monster.id, panel._delegate.sceneId())
  })
  await page.waitForTimeout(1500)
}

/** A panel of the menu, while the fight goes on behind it. */
const lookAside =
  (name: string, opener: Opener) =>
  async (page: Page): Promise<void> => {
    // The window opens on top of a map already entered, which keeps the fight panel beneath it.
    await enterMap(page, name)
    await openWindow(page, opener)
    await page.waitForTimeout(5000)
  }

/** Everybody who is there, with what can be done about them. */
async function openFighters(page: Page): Promise<void> {
  await enterMap(page, 'likui')
  await tapPart(page, 'placeNode', 800)
}

/** How the player treats others. */
async function openPattern(page: Page): Promise<void> {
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
async function openDrawer(page: Page): Promise<void> {
  await enterMap(page, 'zhutong')
  // The drawer is opened first and stays open, so the picture holds both it and the explanation.
  await tapPart(page, 'btn_more', 400)
  await tapPart(page, 'g_exp', 800)
}

/** A recorded duel between two players, in its third round. */
async function watchDuel(page: Page): Promise<void> {
  // No map is entered: the replay brings its fighters and blows along, and the player only has to
  // be logged in.
  await goHome(page, 'guanzhong')
  await page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { FightReplayPanel } = await load('/game/battle/replay/fightReplayPanel.ts')
    const { getUserField } = await load('/game/core/player/userField.ts')
    const { uId, uNa: name } = getUserField()
    // What both fighters have in common; id, name, group and icon are added to it for each.
    const fighter = { type: 1, lv: 30, hp: 900, maxHp: 900, equipMaster: 3, pos: 4 }
    const ps = [
      { ...fighter, id: uId, uId, name, group: 2, icon: 2 },
      { ...fighter, id: 7, uId: 7, name: '叶知秋', group: 5, icon: 4 },
    ]
    const blow = (fId: number, tId: number, hp: number) => ({ t: 1, fId, tId, hp, ht: 120 })
    // Four rounds of two blows. In the first the stranger is left with 780 and the player with
    // 840; in the last it is 420 and 480. Nobody reaches 0, so the duel is not decided before the
    // picture is taken.
    const logs = [780, 660, 540, 420].map((hp) => [blow(uId, 7, hp), blow(7, uId, hp + 60)])
    const { FightType } = await load('/game/shared/fight.ts')
    FightReplayPanel.show(FightType.arena, { fightResult: { ps, ms: [], logs } }, () => {})
    // The wait stands inside the page's function, so evaluate returns only after 3.4 seconds, with
    // the replay in its third round.
    await new Promise((next) => setTimeout(next, 3400))
  })
}

/** A boss that belonged to the player has fallen; where guilds fight for it, with their ranking. */
const bossResult = (isRanked: boolean) => async (page: Page) => {
  // The two variants use different accounts, so that neither inherits the other's state.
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
    // Replaces the method on this panel alone and must come before the event below, which brings
    // up the result. The player's own guild is l[1], the second in the ranking.
    if (isRanked) panel.getRankList = () => ({ l, self: l[1], type: 1 })
    // Amounts grow with the position: 3, 43, 83, 123, 163 for five items, which shows numbers of
    // one to three digits.
    const awards = (ids: number[]) => ids.map((propId, at) => ({ propId, num: 3 + at * 40 }))
    const [awds, ownerAwds] = [awards([105, 101, 102, 971, 131]), awards([131, 102])]
    // Sent through the page's own events, as if the server had reported the end. The owner is the
    // player himself, so the result is that of somebody the boss belonged to.
    put('fight_push_over', { id: 99, owner: panel._myId, sceneId: 'main_201', awds, ownerAwds, phy: 5 })
  }, isRanked)
  await page.waitForTimeout(4500)
}

/** What shows in fights for a moment only, each in its best one. */
const news = (name: 'entry' | 'kill', skin: string) => async (page: Page) => {
  // The name becomes overentry or overkill, an account for each notice.
  await enterMap(page, `over${name}`)
  // Not called here but handed to catchView, so that the notice can't have come and gone before
  // somebody looks for it.
  const tell = () =>
    page.evaluate(async (name) => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const panel = ombrel.UI.getUIComponent('FightPanel')
      // The first two players of the map. An entry needs one of them, a kill both, so the map must
      // not be empty of others.
      const [one, other] = panel.playerList.map((head: { getUserInfo: object }) => head.getUserInfo)
      const { showEntryTip } = await load('/game/battle/overlays/entryTips.ts')
      const { showKillTip } = await load('/game/battle/overlays/killTips.ts')
      if (name === 'entry') showEntryTip(one)
      else showKillTip(one, other)
    }, name)
  await catchView(page, skin, 1300, tell)
}

/**
 * The chest is opened with a made-up award, so no boss has to fall and nothing is added to the
 * player's things on the server.
 */
async function openChest(page: Page): Promise<void> {
  await enterMap(page, 'overchest')
  await page.evaluate(async () => {
    const source = '/game/battle/overlays/bossChest.ts'
    const { openBossChest } = await import(/* @vite-ignore */ source)
    openBossChest([{ propId: 131, num: 2 }])
  })
  await page.waitForTimeout(5500)
}

/** Other clothes for the weapon, during a fight. */
async function changeClothes(page: Page): Promise<void> {
  await enterMap(page, 'overchange')
  await page.evaluate(async () => {
    const load = (source: string) => import(/* @vite-ignore */ source)
    const { cache } = await load('/framework/data/cache.ts')
    // The durations fall by 25 from skin to skin: 90, 65, 40, 15.
    const skins = [80111, 80112, 80113, 80115].map((id, at) => ({ id, du: 90 - 25 * at }))
    // The skins exist only in the page's cache, not on the server. They have to be there before
    // the panel is shown, so that it finds them when it builds its list.
    cache.set('ArmSkin.getList', { l: skins })
    const { ArmSceneChangeSkin } = await load('/game/battle/change/armSceneChange.ts')
    ArmSceneChangeSkin.show()
  })
  await rest(page, 5000)
}

/** Somebody has felled the player. */
async function ownDeath(page: Page): Promise<void> {
  await enterMap(page, 'lujunyi')
  // A function for catchView to run, since the panel it brings up doesn't stay for good.
  const fall = () =>
    page.evaluate(async () => {
      const load = (source: string) => import(/* @vite-ignore */ source)
      const { put } = await load('/framework/runtime/events.ts')
      const { UI } = await load('/framework/ui/ui.ts')
      const panel = UI.getUIComponent('FightPanel')
      // Fixes the number of rebirths at 3, whatever the map itself would say. It has to be set
      // before the blow arrives.
      panel._delegate.maxRebornTime = () => 3
      // The killer is the first other player, or the last monster if nobody else is there. With
      // neither, there is no id to read and the screen fails.
      const fId = panel.playerList[0]?.id ?? panel.monsterList.at(-1).id
      // A blow that leaves 0 hp on the player's own id is what makes the page treat him as fallen.
      const blow = { t: 1, fId, tId: panel._myId, hp: 0, ht: 90 }
      put('fight_push_fight', { sceneId: 'main_201', ua: 1, logs: [blow] })
    })
  // Whoever does not choose is led out.
  await catchView(page, 'PvpLosePanel', 2000, fall)
}

/** The name of a map, just after it was entered. */
async function mapTitle(page: Page): Promise<void> {
  await enterMap(page, 'gaoqiu')
  // The title is called up again by hand, because the one from the real entry may be gone by the
  // time enterMap has finished.
  const show = () =>
    page.evaluate(async () => {
      const source = '/game/battle/overlays/mapTitle.ts'
      const { showMapTitle } = await import(/* @vite-ignore */ source)
      showMapTitle('枫桥渡口')
    })
  // The name of the skin tells catchView what to look for, and it is the same one that the screen
  // lists under shows.
  await catchView(page, 'CommonMapTitleShowSkin', 700, show)
}

export const screens: Screen[] = [
  { name: 'first-quest', shows: 'FightPanel', steps: (page) => enterMap(page, 'shijin') },
  { name: 'fight-equipment', shows: 'EquipPanel', steps: lookAside('zhuwu', 'openEquip') },
  { name: 'fight-arts', shows: 'NewWuxuePanel', steps: lookAside('chenda', 'openWuxue') },
  { name: 'fight', shows: 'FightPanel', steps: (page) => enterMap(page, 'wuyong') },
  { name: 'fight-low', shows: 'FightPanel', steps: (page) => enterMap(page, 'shijin'), size: [750, 1000] },
  { name: 'fight-tall', shows: 'FightPanel', steps: openDrawer, size: [750, 1624] },
  { name: 'fight-boss', shows: 'FightPanel', steps: chooseBoss },
  { name: 'fight-list', shows: 'ListMainFightSkin', steps: openFighters },
  { name: 'fight-record', shows: 'FightReplayPanel', steps: watchDuel },
  { name: 'fight-pattern', shows: 'PanelPatternSetSkin', steps: openPattern },
  { name: 'fight-result', shows: 'FightResultPanel', steps: bossResult(false) },
  { name: 'fight-ranking', shows: 'FightResultPanel', steps: bossResult(true) },
  { name: 'fight-death', shows: 'PvpLosePanel', steps: ownDeath },
  { name: 'fight-entry', shows: 'ViewMainFightComingSkin', steps: news('entry', 'ViewMainFightComingSkin') },
  { name: 'fight-kill', shows: 'ViewMainFightInfoSkin', steps: news('kill', 'ViewMainFightInfoSkin') },
  { name: 'fight-chest', shows: 'PanelBossRewardSkin', steps: openChest },
  { name: 'fight-change', shows: 'ArmSceneChangeSkin', steps: changeClothes },
  { name: 'fight-title', shows: 'CommonMapTitleShowSkin', steps: mapTitle },
]
