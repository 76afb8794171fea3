/*
 * Checks two rules of the level against the real tables: the formation that guild members form
 * together, and the seat that is won by sitting on it. Panels and heads are plain objects with
 * just the members these rules touch, cast to FightPanel at the call. Everything the player would
 * be told lands in tips, in order, so the tests can also see that a message is not repeated.
 * Server time and timers are separate fakes and have to be moved together.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { singleton } from '../../../framework/runtime/singleton'
import { itemPorts } from '../../core/items/itemPorts'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { playAs, setTable, testClock, useTexts } from '../../core/testing'
import missions from '../../resource/config/mission'
import { FightHeadType } from '../../shared/fight'
import { param } from '../../shared/growth/rows/param'
import { formationLevels, formations } from '../../shared/guild/formations'
import type { Fighter } from '../fighter'
import type { FightPanel } from './fightPanel'
import { onSceneTacticsChange } from './formations'
import { disposeHandlePickCrossThread, updateCrossThreadTimeSpot } from './throne'

setTable('faction_zf', formations)
setTable('faction_zf_lv', formationLevels)
setTable('param', param)
setTable('mission', missions)

const tips: string[] = []

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Only the timeouts are faked here; server time comes from testClock, set below to 1000.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  useTexts()
  testClock.set(1000)
  playAs({ uId: 5, attr: { atk: 1000, hp: 9000 } })
  screens.tooltip = screens.tellSuccess = itemPorts.showFlyingText = (text) => void tips.push(text)
  // Emptied in place, because the closures push into this very array.
  tips.length = 0
})

/** As much of a head as these rules use. */
function head(record: Partial<Fighter>) {
  return {
    getUserInfo: record,
    formation: '',
    // Writes into the record that was passed in. The throne lies in both _data.ms and its head, so
    // the test can read picking straight from it.
    setUserInfo: (change: object) => Object.assign(record, change),
    // Instead of playing a movie, the icon is kept as a string; an empty one means no formation.
    addGuildMv(icon: string) {
      this.formation = icon
    },
    removeGuildMv() {
      this.formation = ''
    },
  }
}

test('two of a guild stand in its formation; more make it stronger, up to ten', () => {
  const user = singleton(UserInfoService)
  // Guild 3 has a level 2 tactic and guild 4 a level 1 tactic, but the player belongs to guild 3,
  // so only the first should work.
  user.tacticsObj = { 3: { act: 1, lv: 2 }, 4: { act: 2, lv: 1 } }
  const [friend, other, loner] = [head({ guild: 3 }), head({ guild: 4 }), head({})]
  const panel = {
    my: head({}),
    playerList: [friend, other, loner],
    myGuildId: () => 3,
    _tacticsInfo: '',
    _guildMembers: new Map([
      [3, 2],
      [4, 1],
    ]),
    _newPs: { name: '<b>' },
  }
  const change = (guild?: number) => onSceneTacticsChange(panel as unknown as FightPanel, guild)
  change()
  // The friend of guild 3 and the player share the icon; the one of guild 4 and the one without a
  // guild stay bare.
  expect([panel.my, friend, other, loner].map(({ formation }) => formation)).toEqual(['1', '1', '', ''])
  // Two members give 0.4%, which on an attack of 1000 is the 4 in the last tip. The newcomer's
  // name holds markup and must come out escaped.
  expect([user.curTacticsAddInfo, tips]).toEqual([
    '攻击+0.4%',
    ['&lt;b&gt;加入阵中', '2人2级北斗剑阵', '攻击+0.4%，提升4'],
  ])
  change()
  // The same numbers again bring no new tips.
  expect(tips).toHaveLength(3)
  // Twelve members count as ten: at 0.2% each that is 2%, not 2.4%.
  panel._guildMembers.set(3, 12)
  change(3)
  expect(user.curTacticsAddInfo).toBe('攻击+2%')
  // One member alone is no formation, so the bonus and both icons must go.
  panel._guildMembers.set(3, 1)
  change()
  expect([user.curTacticsAddInfo, panel.my.formation, friend.formation]).toEqual([undefined, '', ''])
})

test('who sits long enough takes the throne, and hears so once', async () => {
  const throne: Partial<Fighter> = {
    id: 9,
    type: FightHeadType.PickCrossThread,
    hp: 7,
    maxHp: 10,
    owner: 5,
    timeSpot: 1004,
  }
  const seat = head(throne)
  const asked: number[] = []
  const panel = {
    _data: { ms: [throne] },
    monsterList: [seat],
    lbl_seattip: { text: '' },
    _handlePickCrossThread: null,
    _isPickCrossThreadTip: false,
    setOwner() {},
    selectTarget() {},
    refreshFightInfo() {},
    // Only player 5, who is also the one playing, counts as present.
    getPlayerByUID: (uId: number) => uId === 5,
    _delegate: { cId: 301, sceneId: () => '', selectTarget: async (id: number) => asked.push(id) },
    // Leads back to the real function, so that stopping works on the same _handlePickCrossThread
    // that the layout sets.
    disposeHandlePickCrossThread(): void {
      disposeHandlePickCrossThread(panel as unknown as FightPanel)
    },
  }
  const layOut = () => updateCrossThreadTimeSpot(panel as unknown as FightPanel)
  // A seat that nobody takes shows how long it will last.
  throne.owner = 0
  layOut()
  expect(throne.picking).toBe(false)
  throne.owner = 5
  layOut()
  layOut()
  expect(panel.lbl_seattip.text).toContain('10-22点')
  // Four seconds are still to go, from 1000 to 1004, so the seat is being taken but nothing has
  // been asked.
  expect([throne.picking, asked]).toEqual([true, []])
  // Both clocks move by the same four seconds, which brings server time exactly to timeSpot.
  vi.advanceTimersByTime(4000)
  testClock.set(1004)
  // The first try may come a moment too early; it is not repeated at every layout.
  for (let i = 0; i < 5; i++) layOut()
  expect(asked).toEqual([9])
  // A second later the next try is allowed, and the seat with id 9 is asked for again.
  vi.advanceTimersByTime(1000)
  layOut()
  expect(asked).toEqual([9, 9])

  // The server's answer, played by hand: the player now holds the seat and nobody is sitting for
  // it.
  Object.assign(throne, { holder: 5, owner: 0, timeSpot: 0 })
  layOut()
  // The second layout finds the same holder and must add no second tip.
  layOut()
  expect([throne.picking, tips]).toEqual([false, ['成功占据宝座，强化石掉落增加20%']])
})
