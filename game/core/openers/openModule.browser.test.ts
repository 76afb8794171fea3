import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import '../../../engine/resource/pictureTypes'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { registerThemeAdapter } from '../../../framework/data/resConfig'
import { getSocket } from '../../../framework/net/socket'
import { bus } from '../../../framework/runtime/events'
import { FunKey } from '../../shared/funKey'
import { screens } from '../session/screens'
import { getSessionValue } from '../session/sessionValues'
import { changePlayer, playAs, testClock } from '../testing'
import { openerPorts } from './openerPorts'
import { OpenModule } from './openModule'
import { ECookMainType, EquipOpenType } from './viewTypes'

/** What the bundles were asked to show, by name and arguments. */
const shown: unknown[][] = []
/**
 * Filled by a listener for every bus event; each entry is the event's name followed by its
 * arguments.
 */
const events: unknown[][] = []
const tips: string[] = []
const questions: string[] = []
/**
 * Bundle names that findBundle is to report as absent in the current test.
 */
let missing: string[] = []
const ask = vi.spyOn(getSocket(), 'request')

/**
 * Stands for the views that are built with "new"; the constructor's argument is noted in place of
 * a show call.
 */
class Box {
  constructor(readonly arg: unknown) {
    shown.push(['new', arg])
  }
}

/** Views that their openers make themselves. */
const made = ['FateFindNpcView', 'LotteryPanel', 'AvatarScene']

/** A bundle that has every view and notes what is called. */
const bundle = new Proxy({} as Record<string, unknown>, {
  // A promise that resolves with an object looks for "then" on it. Were that answered with a
  // function, the bundle would be taken for a promise that never settles, and awaiting it would
  // hang.
  get(_target, view: string) {
    // Promises look for this.
    if (view === 'then') return undefined
    if (made.includes(view)) return Box
    // The function itself is wrapped once more, so both forms are noted: a call to the export
    // gives "show", a call to one of its methods gives "EquipPanel.show".
    const called = (...args: unknown[]) => void shown.push([view, ...args])
    return new Proxy(called, {
      get:
        (_view, method: string) =>
        (...args: unknown[]) =>
          void shown.push([`${view}.${method}`, ...args]),
    })
  },
})

/**
 * A player whom nothing bars; tests copy this and change single fields.
 */
const own = { uId: 100_001, group: 2, guide: 0, lv: 50, guildId: 0, moduleOff: '', refuse: 0 }

beforeAll(async () => {
  // Loading goes on with its frames.
  await newTestStage()
  // The second folder holds the resources of the Chinese texts, which have to be listed before the
  // texts can be initialised below.
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  await getLocale().init('main')
  // Only that the skins are there counts.
  registerThemeAdapter({
    getTheme: (name, done, failed) => void resources.load(name).then(done, failed),
  })
  // In server seconds this is 2027-01-15 08:00 UTC; the test of barred players counts from it.
  testClock.set(1_800_000_000)
  bus.on('*', (...args: unknown[]) => events.push(args))
  screens.tooltip = (text) => tips.push(text)
  Object.assign(screens, { openBox: () => ({ exit() {} }), clearBoxes() {}, lockTouchBriefly() {} })
  // Says yes at once, so an opener that asks the player goes on without a click.
  screens.confirm = async ({ text }) => {
    questions.push(text)
    return 'yes'
  }
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  cache.reset()
  playAs(own)
  ask.mockReset()
  ask.mockImplementation(async () => ({ s: 0, i: { name: '武林' } }) as any)
  missing = []
  // Reads the list at the time of the call, so a test may name missing bundles after this setup.
  openerPorts.findBundle = (name) => (missing.includes(name) ? undefined : async () => bundle)
  for (const list of [shown, events, tips, questions]) list.length = 0
})

test('all that features name for their opening exists', async () => {
  // Each opener is called without arguments, even those that expect some. A failure is turned into
  // a line with the opener's name, so the comparison with an empty list shows every broken one
  // together.
  const openings = Object.entries(OpenModule).map(async ([name, open]) => {
    try {
      await (open as () => unknown)()
    } catch (error) {
      return [`${name}: ${error}`]
    }
    return []
  })
  expect((await Promise.all(openings)).flat()).toEqual([])
})

const { openArm, openBag, openEquip, openGroup, openGroupWar, openRank, openRankActivity } = OpenModule

const rival = { id: 12, name: '', icon: 12, sex: 1 } as const

// Each row holds a title, the call and the first view that it should show; undefined means that
// nothing may be shown at all, as for an unknown rank or a treasure without its id.
test.each<[string, () => unknown, unknown[] | undefined]>([
  ['the first page', () => openArm(), ['ArmMainPanel.show', 0]],
  ['a treasure', () => openArm('detail', 409), ['ArmBookDetailPanel.show', 409, undefined]],
  ['a treasure without its id', () => openArm('detail'), undefined],
  ['the first place', () => openEquip(), ['EquipPanel.show', 1]],
  ['the third place', () => openEquip(EquipOpenType.main, 3), ['EquipPanel.show', 3]],
  ['a gem of a place', () => openEquip(EquipOpenType.gemchange, 3, 1), ['EquipGemChangeView.show', 3, 1]],
  ['a sect alone', () => openGroup(7), undefined],
  ['entering a sect', () => openGroup(7, 'Attend'), ['GroupAttendConfirm.show', 7]],
  ['a war of sects', () => openGroupWar('any', 5), ['GroupWarNewDetail2View.show', 5]],
  ['an unknown rank', () => openRank(0, 'nothing', 'a'), undefined],
  ['a rank', () => openRank(0, 'svFp', 'svFp', {}), ['NewRankPanel.show', 'svFp', {}]],
  ['a competition', () => openRankActivity('info', 'rush', true), ['NewRushTopMainPanel.show', 'rush', true]],
  ['a function of the bundle', () => OpenModule.openPolice(), ['show', true, undefined]],
  ['a view made for one player', () => OpenModule.openLottery(2), ['new', 2]],
  ['an item', () => openBag('bagdetail', { propId: 5 }), ['BagDetailBox.show', { propId: 5 }]],
  ['ways to an item', () => openBag('getway', 409), ['BagGetWayBox.show', 409]],
  ['the banquet', () => OpenModule.openCook(ECookMainType.COOKING_BANQUET), ['CookMainPanel.show', 1]],
  ['treasures guide', () => OpenModule.FunGuide(FunKey.tujian), ['FunGuide.qizhen']],
  ['other guides', () => OpenModule.FunGuide(FunKey.arm), ['FunGuide.show', FunKey.arm]],
  ['the own sect', () => OpenModule.goto('NpcFight', rival), ['GroupNpcFightBox.show', rival]],
])('%s', async (_name, open, expected) => {
  // Keeps the output quiet for rows whose input is incomplete on purpose.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await open()
  expect(shown[0]).toEqual(expected)
})

test('nothing opens over the login that a player had still asked for', async () => {
  // Lets the test settle the list of bosses at a moment of its choosing, after the player has
  // changed.
  let arrive!: () => void
  const list = new Promise<void>((resolve) => {
    arrive = resolve
  })
  const refresh = vi.fn(() => list)
  openerPorts.refreshBosses = refresh
  // Must not be awaited: the opening belongs to a session that ends before its list arrives.
  void OpenModule.openDailyBoss(1)
  await vi.waitFor(() => expect(refresh).toHaveBeenCalled())
  changePlayer()
  arrive()
  // Opened for the new player, this shows that openers still work and gives the old request time
  // to open its panel, which would then appear in the list as well.
  await OpenModule.openArm()
  expect(shown.map(([view]) => view)).toEqual(['ArmMainPanel.show'])
})

test('whoever leaves a fight hears that its list could not be shown', async () => {
  // Both methods reject because openers start a view by one or the other. The rejection reaches
  // the caller only if the opener awaits or returns that promise; a call left on its own would let
  // these tests fail.
  const fail = () => Promise.reject(new Error('refused'))
  const view = { show: fail, begin: fail }
  const views = {
    TombMapPanel: view,
    BloodyBattleMainPanel: view,
    CrossTokenManager: view,
    HeroLandMainPanel: view,
    DailyBossPanel: view,
  }
  openerPorts.findBundle = () => async () => views
  const { openTomb, openBloodyBattle, openCrossToken, openHeroLand, openDailyBoss, openGuildBoss } =
    OpenModule
  const ways = [
    openTomb,
    openBloodyBattle,
    () => openCrossToken('begin'),
    openHeroLand,
    openDailyBoss,
    openGuildBoss,
  ]
  for (const open of ways) await expect(open()).rejects.toThrow('refused')
})

test('an item may have a place of its own', async () => {
  // 409 counts as a piece of the collection and opens the book of treasures. 410 is shown by the
  // costume port itself, so no bundle notes a view for it.
  openerPorts.isCollectionItem = (id) => id === 409
  openerPorts.showCostume = (id) => id === 410
  await openBag('bagdetail', { cId: 409 })
  await openBag('bagdetail', { propId: 410 })
  expect(shown).toEqual([['ArmBookDetailPanel.show', 409, undefined]])
  // The ports are shared by all tests here and the setup does not renew these two.
  openerPorts.isCollectionItem = openerPorts.showCostume = () => false
})

test('a barred player is told for how long', async () => {
  const words: string[] = []
  // Bit 10 of "refuse" bars the bag, and "refuseEnd" holds the end under the same number. Without
  // an end the player gets the general refusal, with -1 the bag's own text, and with a time the
  // date. The words may come as a tip or as a question, so both lists are gathered.
  for (const end of [undefined, -1, 1_800_000_060]) {
    playAs({ ...own, refuse: 1 << 10, refuseEnd: end ? { 10: end } : {} })
    await openBag()
    words.push(...tips.splice(0), ...questions.splice(0))
  }
  expect(words[0]).toBe('您被拒绝进入此功能，请联系客服人员')
  expect(words[1]).toBe('main@denyBag1')
  // The end lies 60 seconds after the test clock, hence minute 01. The hour is left open because
  // it depends on the time zone of the machine.
  expect(words[2]).toMatch(/限制截止到2027-01-15 \d\d:01:00/)
  playAs({ ...own, refuse: 1 << 6 })
  await OpenModule.openArena()
  // The 1 at the head of the sixteen characters makes the recharge count as closed.
  playAs({ ...own, moduleOff: `1${'0'.repeat(15)}` })
  await OpenModule.openRecharge()
  // One tip for the arena and one for the recharge. No view and no request shows that the refusal
  // comes before anything is loaded or asked for.
  expect([tips.length, shown, ask.mock.calls]).toEqual([2, [], []])
})

test('an arena that cannot be had leads back to the world', async () => {
  ask.mockResolvedValue(null as any)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await OpenModule.openArena()
  // Only the last event is compared, since others may come before it.
  expect([shown, events.at(-1)]).toEqual([[], ['goto_module', 'world', true]])
})

test('players are asked for by their id, the own one by none', async () => {
  await OpenModule.openMyInfo()
  await OpenModule.openMyInfo(7)
  await OpenModule.openMyInfo(-1, { uNa: '江尘' })
  // Two requests for three openings: the own page sends null for the id, and the third brings its
  // record along, which goes into the cache instead.
  expect(ask.mock.calls.map(([call]) => call)).toEqual([
    { route: 'f.b', p: { fId: null } },
    { route: 'f.b', p: { fId: 7 } },
  ])
  expect([shown.map(([, id]) => id), cache.get('Player.getInfo')]).toEqual([
    [own.uId, 7, -1],
    { uNa: '江尘' },
  ])
})

test('the guild opens at the place that was asked for', async () => {
  const guild = async (place?: unknown[] | 'boss' | 'shop') => {
    await OpenModule.openNewJinLan(place)
    // Taking the view off the list keeps the calls apart. Events are not removed, so the latest
    // "guild.open" is looked up; the first two calls put none.
    return [shown.pop(), events.findLast(([name]) => name === 'guild.open')?.[1]]
  }
  expect(await guild('shop')).toEqual([['JinlanBaokuPanel.show'], undefined])
  expect(await guild([7, false, 'rank', 2])).toEqual([
    ['JinLanDetailView.show', { name: '武林' }, false],
    undefined,
  ])
  expect(ask.mock.calls[0][0]).toEqual({ route: 'lg.j', p: { gId: 7, type: 2 } })
  expect([await guild('boss'), getSessionValue('gOpenBossList_tiaozhan')]).toEqual([[undefined, 'boss'], 1])
  // A chosen boss leaves its own id in the session value, 31 here, where the plain "boss" leaves
  // 1.
  const chosen = [{ type: 'boss', bossID: 31 }]
  expect([await guild(chosen), getSessionValue('gOpenBossList_tiaozhan')]).toEqual([[undefined, chosen], 31])
})

test('a missing feature changes nothing', async () => {
  missing = ['timepush', 'groupMap', 'arena', 'info']
  const { openTimePushGift, openGroupMap, openArena, openMyInfo } = OpenModule
  for (const open of [openTimePushGift, openGroupMap, openArena, () => openMyInfo(-1, {})])
    await expect(open()).rejects.toThrow('no feature')
  // One tip for each of the four openers. Had openMyInfo stored the empty record before looking
  // for its bundle, the cache would hold it now.
  expect([tips.length, events, cache.has('Player.getInfo')]).toEqual([4, [], false])
  expect(getSessionValue('timePush_load')).toBeFalsy()
})

test('a push gift that failed to load may be tried again', async () => {
  openerPorts.findBundle = () => () => Promise.reject(new Error('offline'))
  const opening = OpenModule.openTimePushGift()
  // Read before the opening is awaited, because the value has to stand while the bundle loads. A
  // failure must clear it, or the gift would stay blocked for the session.
  expect(getSessionValue('timePush_load')).toBe(1)
  await expect(opening).rejects.toThrow('offline')
  expect(getSessionValue('timePush_load')).toBe(0)
})
