/*
 * Runs the arena scene on a set clock with a round written into the cache, and checks what the
 * player reads and what the place is asked for. Each test opens a scene, feeds it changes of
 * fighters or of the round, and lets time and promises run before it looks. Clock, round and the
 * shared GuildBattleData are set anew before each test, and the ranking request and the main panel
 * are replaced by mocks.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../../engine/resource/resourceManager'
import { cache } from '../../../../framework/data/cache'
import { getLocale } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { pass, playFights, snapshot, TestPlace, testPlayer } from '../../../battle/panel/testing'
import { ActivityManager } from '../../../core/activity/activityManager'
import { testClock } from '../../../core/testing'
import { RankDataCache } from '../../../models/rankDataCache'
import { type FightRole, FightRoleAction, FightType } from '../../../shared/fight'
import { GuildBattleData } from '../plan/guildBattleData'
import { GuildBattleMainPanel } from '../plan/guildBattleMainPanel'
import { GuildBattleFightScene } from './guildBattleFightScene'

const { tips } = playFights(
  () => ({ lv: 60, mainTask: { id: 60, do: 0 }, pvpSets: {} as any }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

const arena = 20000102
/**
 * The scene compares the ids of taps with its own, so what the tests send has to carry exactly
 * this one.
 */
const sceneId = `guildBattle_${arena}`

class Arena extends TestPlace {
  constructor() {
    super(FightType.guildBattle)
    this.cId = arena
  }
  override sceneId = () => sceneId
}

beforeAll(async () => {
  // Texts and tables have to be there before a scene is built, as the tests compare the written
  // lines.
  await Promise.all([getLocale().init('guildBattle'), resources.load('guild_battle_json')])
})

function setRound(status: number): void {
  const round = { id: 'guildBattle', idx: 1, cId: 1, start: 500, end: 2000, awardEnd: 3000, status }
  // The round goes into the cache before initActMap is called, so a test can change its status
  // while a scene is open.
  cache.set('Activity.getList', { l: [round], v: 1 })
  ActivityManager.initActMap(true)
}

beforeEach(() => {
  testClock.set(1000)
  setRound(1)
  Object.assign(GuildBattleData.Instance, { guildName: '听雪楼', endScore: 6000 })
  vi.spyOn(RankDataCache, 'getData').mockResolvedValue({ l: [], self: {} })
  vi.spyOn(GuildBattleMainPanel, 'show').mockImplementation(() => null as any)
})

async function open(...players: FightRole[]) {
  const place = new Arena()
  const scene = { ...snapshot(), ms: [] }
  // The given players join those whom the snapshot already holds; monsters there are none.
  scene.ps.push(...players)
  const panel = new GuildBattleFightScene(place.type, scene, place)
  UI.showPanel(panel)
  await settle(300)
  return { panel, place }
}

/** Clouds and answers have their time. */
async function settle(ms: number): Promise<void> {
  // Time goes in steps of 100, and after each one eight turns are left to waiting promises, so
  // that an answer can set a new timer before the next step. settle(300) makes three such steps.
  for (; ms > 0; ms -= 100) {
    pass(100)
    for (let hand = 0; hand < 8; hand++) await null
  }
}

const tell = (panel: GuildBattleFightScene, role: Partial<FightRole>, where = sceneId) =>
  panel.userChange({ action: FightRoleAction.change, role, sceneId: where } as any)
const seat = (panel: GuildBattleFightScene) => panel.playerList.find(({ id }) => id === 'djst')

test('a free arena is taken by a tap, as often as it is free', async () => {
  const { panel, place } = await open(testPlayer(6))
  expect([panel.lbl_tip1.text, panel.lbl_tip2.text]).toEqual(['尚无帮会占领', '守住擂台，每5秒可得8积分'])
  // The seat is looked up at each tap, since the list of fighters may have been built anew.
  const tapSeat = () => panel.selectTarget('djst', sceneId, seat(panel)!.getUserInfo)
  await tapSeat()
  await tapSeat()
  // This tap names another scene and must not add a request: two are expected after three taps.
  await panel.selectTarget('djst', 'guildBattle_20000103', seat(panel)!.getUserInfo)
  expect(place.asked.filter((request) => request.startsWith('select'))).toEqual(['select -1', 'select -1'])

  // Fighter 5 is the player himself. His seat time of 1010 lies 10 seconds after the clock's start
  // at 1000, so at first the countdown runs towards it.
  tell(panel, { id: 5, status: 1, timeSpot: 1010 })
  await settle(2500)
  expect([panel.currentState, seat(panel), tips]).toEqual([
    'state_down',
    undefined,
    ['你已占领擂台，属性提升20%'],
  ])
  expect(panel.lbl_tip1.text).toBe('占领帮会：听雪楼')
  // Takes the clock past 1010, so that the line below counts within a paying beat, from 5 down to
  // 1, and no longer towards the seat time.
  await settle(12_000)
  // Also after a pause it knows when the next points come.
  expect(panel.lbl_tip2.text).toMatch(/^[1-5]秒后获得8积分$/)
  // With the place given up, the free seat has to be back in the list.
  tell(panel, { id: 5, status: 0, timeSpot: 0 })
  await settle(2500)
  expect([panel.currentState, !!seat(panel)]).toEqual(['state_up', true])
})

// Guild 7 is the player's own: its name gets a colour and its success a message. The other name
// holds a tag, which has to appear as written, without colour or message.
test.each([
  ['a mate', { guild: 7, guildName: '听雪楼' }, 0x58b431, ['本帮侠6已占领青龙擂']],
  ['somebody else', { guild: 8, guildName: '<b>白驼会' }, undefined, []],
])('%s holds it', async (_name, role, colour, told) => {
  const { panel, place } = await open(testPlayer(6, { ...role, status: 1 }), testPlayer(7))
  expect(panel.lbl_tip1.text).toBe(`占领帮会：${role.guildName}`)
  expect(panel.lbl_tip1.textFlow!.at(-1)!.style?.textColor).toBe(colour)
  place.name = () => '青龙擂'
  expect([seat(panel), tips.length]).toEqual([undefined, told.length])
  const [holder, other] = [6, 7].map((id) => panel.getFighter(id)!)
  // A smaller y is higher on the screen: the holder stands above the one without status.
  expect(holder!.y).toBeLessThan(other!.y)
})

test('who stands there when the battle is decided is led back to the plan without a question', async () => {
  const { panel, place } = await open()
  // While the round still runs, going back must not send the request to leave by itself.
  panel.onBack(true)
  await settle(100)
  expect(place.asked).not.toContain(`leave ${arena}`)
  // Only the status changes, and the clock stays before the round's end at 2000. So it is the
  // listener on the status that has to lead the player out.
  setRound(2)
  await settle(300)
  expect(place.asked).toContain(`leave ${arena}`)
  expect(GuildBattleMainPanel.show).toHaveBeenCalledTimes(1)
})
