/*
 * Runs the guides of single functions in the running client, one test for each row of places, and
 * compares the controls they point at with those in the configuration. A test sets the player's
 * level, clears the screen and opens the way to the guide; follow then does as it is told and
 * notes the targets. All rows share one player and one client, so they run from low to high levels
 * and what one row changes is still there for the next.
 */
import { beforeAll, expect, test } from 'vitest'
import { Event } from '../../../../engine/events/event'
import { display } from '../../../../framework/runtime/display'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../../framework/ui/uiComponent'
import type { RadioButton } from '../../../../framework/ui/widgets/toggles'
import { pageGame } from '../../../../server/testing/page'
import { find, logInAs, setPace, startClient } from '../../../boot/login/testing'
import { guideOpeners } from '../../../core/openers/guideOpeners'
import { OpenModule } from '../../../core/openers/openModule'
import { setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { isGuideActive } from '../../../core/session/sessionValues'
import openLevel from '../../../resource/config/open_level'
import { FunKey } from '../../../shared/funKey'
import { FunGuideKind } from '../../../shared/tables'
import { questAt } from '../../../shared/world/quests'
import { enterTraining } from '../../../world/getWayJump'
import { jumpTo } from '../../../world/router/jumpTo'
import type { GuideClick1View } from '../overlay/guideClick1View'
import { doAsTold, pause } from '../testing'

const game = pageGame('places')
/**
 * What a row may change about the player. The uId is left out because the test adds it.
 */
type Change = Omit<NonNullable<Parameters<typeof game.control>[0]['player']>, 'uId'>
/**
 * Gives back a function, so a row can hold the jump without making it while the table is built.
 */
const goTo = (module: string) => () => put('goto_module', module as 'world', true)

async function openMeridians(): Promise<void> {
  goTo('skill')()
  const { rbtn_1: tab } = await find<UIComponent & { rbtn_1: RadioButton }>('NewWuxuePanel')
  // The tab is chosen by code, so the change is also sent to its group by hand for those who
  // listen there.
  tab.selected = true
  tab.group!.dispatch(Event.CHANGE)
}

/** Where players meet each guide, in the order of the levels that they have then. */
const places: [key: FunKey, lv: number, go: () => unknown, change?: Change][] = [
  [FunKey.gusuTip, 1, () => jumpTo('main_201')],
  [FunKey.expIntro, 2, () => jumpTo('main_201')],
  [FunKey.mapEnter, 3, () => OpenModule.jumptoMap(2)],
  [FunKey.equipStrength, 4, goTo('equip'), { items: [[20114, 1]] }],
  [FunKey.arm, 10, goTo('arm'), { set: { arm: 0 } }],
  [FunKey.tujian, 10, () => guideOpeners.FunGuide(FunKey.tujian)],
  [FunKey.autoFight, 12, () => jumpTo('main_301')],
  [FunKey.guaji, 14, enterTraining],
  [FunKey.wuxueShop, 14, () => OpenModule.openLottery(2)],
  [FunKey.dayanta, 18, () => OpenModule.openNewTower()],
  [FunKey.position, 20, () => OpenModule.openPosition(), { set: { pos: 1 } }],
  [FunKey.guild, 22, () => put('world_enter')],
  [FunKey.guildUnlock, 22, () => put('world_enter'), { guild: '青竹帮' }],
  [FunKey.xunbao, 23, () => OpenModule.openTreasure()],
  [FunKey.jingmai, 25, openMeridians, { items: [[166, 1]] }],
  [FunKey.escort, 27, () => OpenModule.openEscort()],
  [FunKey.dailyBoss, 30, goTo('dailyBossList')],
  [FunKey.youli, 32, () => OpenModule.openFateFind()],
  [FunKey.fate, 32, () => OpenModule.openPartner()],
  [FunKey.gem, 33, () => OpenModule.openEquip(0, 3)],
  [
    FunKey.cooking,
    37,
    () => OpenModule.openCook(),
    { cooking: [1001, 600], set: { mainTask: { id: questAt(37) + 1, do: 0, pg: 0 } } },
  ],
]

beforeAll(async () => {
  await startClient(game)
  await logInAs('yan')
  await setPace(game, 4)
})

/** News of levels and functions, one after the other. */
async function closeNews(): Promise<void> {
  // Ends after about 400 ms without a box: eight looks, 50 ms apart, and each box found sets the
  // count back to 0. News can follow news, so clearing once would not be enough.
  for (let free = 0; free < 8; free++) {
    if (UI.hasUIComponent(ComponentType.Box)) free = 0
    UI.clearBox()
    await pause(50)
  }
}

/** The controls that the guide has pointed at, one after the other. */
async function follow(): Promise<string[]> {
  const seen: string[] = []
  // Runs beside doAsTold, so a target that changes while the other is still at work can be noted
  // too.
  const look = setInterval(() => {
    const view = UI.getUIComponentAll<GuideClick1View>('GuideClickView').find(({ visible }) => visible)
    // A control is noted once while the guide stays on it, and again if the guide comes back to it
    // after another.
    if (!view || seen.at(-1) === view.targetName) return
    const { dialog, targetName } = view
    // The middle of the words has to lie above the lower edge of the stage. A soft check records
    // the failure and lets the guide go on.
    expect.soft(dialog.toGlobal(0, dialog.height / 2).y, targetName).toBeLessThan(display.stageH)
    seen.push(targetName)
  }, 5)
  // Gives the guide at least 20 seconds to begin. If it does not, the next loop is passed over and
  // the list of targets stays as it is.
  for (let tries = 0; !isGuideActive() && tries < 400; tries++) await pause(50)
  for (let tries = 0; isGuideActive() && tries < 60; tries++) {
    await doAsTold()
    await pause(100)
  }
  clearInterval(look)
  return seen
}

test('every guide is tried', () => {
  const guided = Object.values(openLevel).filter(({ guide }) => guide)
  // Rows stand in the order of levels, so their keys are sorted as numbers before comparing. A
  // guide that is new in the configuration fails here until it has a row.
  expect(places.map(([key]) => key).toSorted((a, b) => a - b)).toEqual(guided.map(({ id }) => Number(id)))
})

test.each(places)('guide %i at level %i points at what is there', async (key, grow, go, change) => {
  const uId = getUserField('uId')
  await game.control({ player: { uId, grow } })
  if (change) await game.control({ player: { uId, ...change } })
  await closeNews()
  for (const panel of UI.getUIComponentAll<UIComponent>(ComponentType.Panel)) UI.remove(panel)
  put('goto_module', 'world', true)
  await closeNews()
  // Takes back the mark of this guide just before its way is opened.
  setGameSetValue(`guide_${key}`, 0)
  // Not awaited, because follow has to watch while the way is still opening.
  void go()
  const controls = openLevel[key]!.guide!.filter(({ type }) => type === FunGuideKind.control)
  expect(await follow()).toEqual(controls.map(({ btn }) => btn))
})
