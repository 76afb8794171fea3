/*
 * Follows the fight for a higher position up to the promotion view, and checks how long the news
 * of a gained level is held back. The replay is replaced by one that ends when a test calls
 * `endReplay`, and removing `FightResult` lets the rest go on. `jumps` takes both the jumps and
 * the closing of the replay, so that their order can be compared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { FightReplayPanel } from '../../battle/replay/fightReplayPanel'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { playAs } from '../../core/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { jumpTo } from '../../world/router/jumpTo'
import { PositionFullPanel } from './positionFullPanel'
import { PositionPreviewBox } from './positionPreviewBox'
import { PositionTestPreviewBox } from './positionTestPreviewBox'

const jumps: string[] = []
vi.mock('../../world/router/jumpTo', { spy: true })
vi.mocked(jumpTo).mockImplementation(async (key: string) => {
  jumps.push(key)
  return 'arrived'
})

const tables = ['group', 'group_position', 'open_level', 'item', 'level', 'shenbing_master', 'icon_adjust']
const { answers, told, pass } = testFeature(null, ['position', 'group', 'gp'], tables)

/** Ready for the second position. */
const member = {
  uId: 200_007,
  lv: 45,
  group: 2,
  sex: 1,
  pos: 1,
  nextDayTime: 9e9,
  cardAc: 2,
  arm: 7,
  equipMaster: 3,
  skin: [1, 1, 1, 1, 1, 1, 1, 1, 1],
}
const fightResult = (isWin: boolean) => ({ ps: [], ms: [], logs: [], isWin })
/** A replay takes the whole fight panel: what matters here is how it ends. */
let endReplay: () => void

beforeEach(() => {
  // A won fight writes a new `pos` into the player's data; with a copy, `member` stays the same
  // for the next test.
  playAs({ ...member })
  vi.spyOn(FightReplayPanel, 'show').mockImplementation((_type, _reply, finish: any) => {
    // `finish` is kept instead of called, and is handed a function that notes when the replay is
    // told to close.
    endReplay = () => finish(() => jumps.push('closed'))
    return null as never
  })
  jumps.length = 0
})

/** Whoever has gained a level hears of it. */
const isHeld = () => singleton(UserInfoService).isLockChange

/**
 * Returns with the fight answered and, unless it was refused, its replay still on. True raises
 * `pos` to 2 before the answer goes back, false is a defeat, and leaving `isWin` out makes the
 * request fail with status 400.
 */
async function fight(isWin?: boolean): Promise<PositionFullPanel> {
  answers['gp.v'] = () => {
    if (isWin === undefined) throw { status: 400 }
    if (isWin) Object.assign(getUserField(), { pos: 2 })
    return { fightResult: fightResult(isWin), award: [] }
  }
  const panel = (await PositionFullPanel.show())!
  await pass(100)
  tapOn(panel.btn_fight)
  // Two taps in a row may send no more than one `gp.v`.
  tapOn(panel.btn_fight)
  await pass(100)
  expect(told.filter((each) => each.startsWith('gp.v'))).toHaveLength(1)
  return panel
}

test('a victory shows the new position when its movie is over, and only then what else came of it', async () => {
  const panel = await fight(true)
  // The player's data already say 2, yet the panel must show the old position until the replay is
  // over.
  expect([panel.lbl_pos_now.text, isHeld()]).toEqual(['弟子', true])
  endReplay()
  await pass(100)
  expect(panel.lbl_pos_now.text).toBe('入室弟子')
  UI.remove('FightResult')
  await pass(100)
  expect([jumps, boxNames(), isHeld()]).toEqual([
    ['leaveBattle', 'closed', 'group_in_2'],
    ['PositionFullPanel', 'PositionPromotionView'],
    true,
  ])
  const view = openBoxes().at(-1) as any
  expect([view.lbl_name.text, view.grp_1.visible]).toEqual(['入室弟子', false])
  // The promotion view holds the news back during its own motion too; after three seconds `grp_1`
  // is there and the lock is off.
  await pass(3000)
  expect([view.grp_1.visible, isHeld()]).toEqual([true, false])
})

test.each([
  ['lost', false, ['leaveBattle', 'closed', 'group_in_2']],
  ['refused', undefined, ['leaveBattle', 'none']],
])('a fight that was %s holds nothing back, and can be tried again', async (_name, isWin, way) => {
  const panel = await fight(isWin)
  // A refused fight has no replay; `endReplay` would be unset or left over from an earlier test.
  if (isWin === false) endReplay()
  UI.remove('FightResult')
  await pass(100)
  expect([jumps, isHeld(), panel.btn_fight.visible]).toEqual([way, false, true])
})

test('whoever closes the panel during the fight, or its movie, is told of everything at once', async () => {
  UI.remove(await fight(true))
  // Closing the panel must take the lock off at once, though the replay is still on.
  expect(isHeld()).toBe(false)
  endReplay()
  UI.remove('FightResult')
  await pass(1000)
  // The lock is on again with what follows the result, and clearing the boxes in the middle of
  // that has to free it.
  expect(isHeld()).toBe(true)
  UI.clearBox()
  expect(isHeld()).toBe(false)
})

test('the last position asks for nothing more; who has left the sect has none', async () => {
  playAs({ ...member, pos: 8 })
  const panel = (await PositionFullPanel.show())!
  await pass(100)
  expect([panel.currentState, panel.btn_fight.visible, panel.lbl_wait.visible]).toEqual(['max', false, false])
  Object.assign(getUserField(), { group: 0, pos: 0 })
  // Changing the data tells nobody, so the event is sent by hand; the open panel then closes, and
  // `show` opens no new one.
  put('user_group_change')
  await pass(100)
  expect(boxNames()).toEqual([])
  expect(await PositionFullPanel.show()).toBeUndefined()
})

test('the previews reach to the next look; testers see everybody, and change nothing of their own', async () => {
  const rows = async (box: PositionPreviewBox) => {
    await pass(100)
    return box.list_1.dataProvider!.length
  }
  expect(await rows(PositionPreviewBox.show())).toBe(2)
  const box = PositionTestPreviewBox.show() as any
  expect(await rows(box)).toBe(8)
  // Read as group and sex, and the blanks round them do not matter: the role gets group 3 and sex
  // 2.
  box.field.text = ' 3|2 '
  box.search()
  await pass(100)
  expect(box.list_1.getChildAt(0).role.getRoleData()).toMatchObject({ group: 3, sex: 2 })
  // A preview that wrote its look into the player's own `skin` would be found out here.
  expect(getUserField('skin')[0]).toBe(1)
})
