/*
 * Runs the invite box on a real game stage with a faked socket, and checks who is listed, what is
 * sent and which tips appear. Requests to f.p and all tips land in one shared array, so a test can
 * compare their order as well as their content. The first test follows calls to a map with their
 * rests, the second the guild's scenes and the choice of a cook.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { getSocket } from '../../../framework/net/socket'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import type { FriendRecord } from '../../ui/people/friendRows'
import { openGameStage } from '../../ui/testing'
import { WorldBossMapDelegate } from '../delegates/missionMapDelegate'
import { FriendInviteItem } from './friendInviteItem'
import { FriendInvitePanel } from './friendInvitePanel'

/** Requests with what they carry, and tips by their keys. */
const events: string[] = []
// With spy the module keeps its real exports but wraps them, which lets the two calls below
// replace just the tips.
vi.mock('../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void events.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

const person = (uId: number, more: Partial<FriendRecord> = {}): FriendRecord => ({
  uId,
  name: `侠士${uId}`,
  online: 1,
  fp: 10,
  lv: 50,
  mainTaskId: 30,
  ...more,
})
/**
 * For main_401 only 2 and 3 should remain: 4 is offline, 5 has mainTaskId 7 where the others have
 * 30, and 1 is the player himself, turned down by the filter that open passes.
 */
const friends = [person(2), person(3), person(4, { online: 0 }), person(5, { mainTaskId: 7 }), person(1)]
let finger: TestFinger
let members: FriendRecord[] | undefined

beforeAll(async () => {
  const tables = ['map', 'mission', 'mission_region', 'main_task', 'item']
  ;({ finger } = await openGameStage(['main', 'base', 'mission', 'item'], tables))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Friends answer f.a and the current members answer any other route; only f.p is written down,
  // so loading the lists leaves no trace in the events.
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p: { fIds?: number[] } }
    if (route === 'f.p') events.push(`f.p ${p.fIds}`)
    return { l: route === 'f.a' ? friends : members }
  })
  changePlayer()
  setServerTime(1_800_000_000)
  playAs({ uId: 1, lv: 60, guildId: 9, mainTask: { id: 40, do: 0 } })
  const delegate = new WorldBossMapDelegate()
  delegate.cId = 401
  setSessionValue('in_fight', delegate)
  members = undefined
  // Emptied in place, since tell and the fake socket push into this same array.
  events.length = 0
})

afterEach(() => {
  UI.clearBox()
  finger.frames(60)
  setSessionValue('in_fight', null)
})

async function open(scene: string, guild = 0): Promise<FriendInvitePanel> {
  const box = await FriendInvitePanel.show(scene, guild, ({ uId }) => uId !== 1)
  // The title gets its text in userChange, which first runs some frames after opening, so a filled
  // title means that the list has been worked out too.
  await vi.waitFor(() => {
    finger.frames(3)
    expect(box.lbl_title.text).not.toBe('')
  })
  return box
}

const listed = ({ list }: FriendInvitePanel) =>
  ((list.dataProvider as ArrayCollection).source as FriendRecord[]).map(({ uId }) => uId)

test('only friends who play and have come that far are called to a map, each once in a while', async () => {
  const box = await open('main_401')
  expect(listed(box)).toEqual([2, 3])
  // Rows have to be laid out before one can be found among the children.
  finger.frames(2)
  const row = box.list.children.find((each): each is FriendInviteItem => each instanceof FriendInviteItem)!
  await row.onInvite()
  expect(row.btn_invite.enabled).toBe(false)
  await row.onInvite()
  await box.onInvite()
  await box.onInvite()
  // The row calls 2 and then refuses a second call. The box still sends 2,3 because 3 is free, and
  // its second try finds nobody free and shows only the tip of the friends' tab, 0 + 1 = 1.
  expect(events).toEqual([
    'f.p 2',
    'main@invited',
    'main@inviteOften',
    'f.p 2,3',
    'main@invited',
    'main@inviteDes1',
  ])
})

test('tombs are for the guild, and a cook chooses one to stand beside', async () => {
  members = [person(7, { online: 500 }), person(8)]
  const tomb = await open('tomb_3', 9)
  // A tomb hides the tabs even though members were loaded, and starts on the guild's, which is 1.
  expect([tomb.tab.visible, FriendInvitePanel.tab]).toEqual([false, 1])
  UI.remove(tomb)
  const pit = await open('cook', 9)
  // Member 8 has online 1 and so comes before 7, whose online is 500.
  expect(listed(pit)).toEqual([8, 7])
  finger.frames(2)
  const row = pit.list.children.find((each): each is FriendInviteItem => each instanceof FriendInviteItem)!
  await row.onInvite()
  expect([FriendInvitePanel.friendData?.uId, FriendInvitePanel.isFriend]).toEqual([8, false])
  // Choosing a cook only fills the static fields: no call is sent and no tip shown.
  expect(events).toEqual([])
})
