/*
 * Checks which pictures a head view ends up with for many kinds of records, and what reaches the
 * ports that draw avatars and figures. Small tables, a fixed clock and a spy in place of the
 * avatar drawing make each outcome predictable. Later tests cover rank rows and the helpers that
 * tell players, NPCs, titles and sects apart.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Label } from '../../../engine/text/label'
import { Group } from '../../../engine/ui/group'
import { assetAdapter, Image } from '../../../engine/ui/image'
import { getOwnGuildName, getSectName, getTitleImage, isNpcId, isSelf } from '../player/players'
import { playAs, setTable, testClock, useTexts } from '../testing'
import { type HeadRecord, type HeadView, setHeadView, setRankItemView } from './heads'
import { viewPorts } from './viewPorts'

const composed = vi.fn()

beforeAll(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // No picture is really loaded; the tests only compare the names in `source`.
  assetAdapter.getAsset = () => {}
  useTexts()
  const frames = [101000, 101001, 101003, 100011]
  // Each icon is its item's id plus 5, so an expected frame shows whether it went through the item
  // table: item 101003 appears as 101008, while the fallback 101000 appears as itself.
  setTable('item', Object.fromEntries(frames.map((id) => [id, { id, icon: id + 5 }])))
  // Stage 1 has quality 3, which picks the fourth ordinary frame, 101003.
  setTable('monster', { 8: { id: 8, stage: [{}, { quality: 3 }] } })
  setTable('group', { 2: { id: 2, group: '华山', sex: 3 } })
  viewPorts.composeAvatar = composed
  // With the clock at 1000, a `hideTs` of 1060 still hides, and one of 1000 no longer does.
  testClock.set(1000)
})
// The spy is shared by all tests, and one of them reads its whole list of calls.
beforeEach(() => composed.mockClear())

function newView(): HeadView {
  const parts = {
    lbl_name: new Label(),
    img_bg: new Image(),
    img_bg_front: new Image(),
    img_head: new Image(),
    grp_role: new Group(),
  }
  // The parts are only properties of the view and not its children, so centring a head finds no
  // container and leaves it where it is.
  return Object.assign(new Group(), parts) as HeadView
}

const frame = (id: number | string) => `head_bg_player_${id}_png`
/**
 * Gives the frame, the front part, the head picture and whether the avatar is visible. A hidden
 * image counts as null, whatever source it still holds.
 */
const look = (record: HeadRecord) => {
  const view = newView()
  setHeadView(view, record)
  const { img_bg, img_bg_front, img_head, grp_role } = view
  const shown = (image: Image) => (image.visible ? image.source : null)
  return [img_bg!.source, shown(img_bg_front!), shown(img_head!), grp_role!.visible]
}

test.each<[string, HeadRecord, unknown[]]>([
  [
    'somebody hidden shows nothing of their own',
    { hideTs: 1060, sex: 1, cShow: 3, icon: 5, skin: [1], cardEso: { id: 1510602 } },
    [frame(101001), null, 'role_head_60004_png', false],
  ],
  [
    'hidden once, known again',
    { hideTs: 1000, cShow: 3, icon: 5 },
    [frame(101008), null, 'role_head_5_png', false],
  ],
  ['the last of the ordinary frames', { cShow: '11', skin: [1] }, [frame(100016), null, null, true]],
  ['a monster by its stage', { cId: 8, atkFloor: 1, cShow: 1 }, [frame(101008), null, null, false]],
  ['no frame at all', {}, [frame(101000), null, null, false]],
  ['an item that is gone', { cShow: 5555 }, [frame(101000), null, null, false]],
  [
    'a card whose frame lies over the head',
    { cardEso: { id: 1510602 } },
    [frame(1510602), frame('1510602_2'), null, false],
  ],
  ['another card', { cardEso: 7 }, [frame(7), null, null, false]],
  ['in another shape no card counts', { cardEso: 7, henshin: 1 }, [frame(101000), null, null, false]],
  [
    'a picture of a stranger’s server',
    { iconUrl: 'https://evil.example/a.png', sex: 2 },
    [frame(101000), null, 'role_head_60005_png', false],
  ],
  ['a thing to pick up', { type: 100, icon: 5, skin: [1] }, [frame(101000), null, null, false]],
])('%s', (_name, record, expected) => {
  expect(look(record)).toEqual(expected)
})

test('the avatar wears what the record says, unless the caller knows better', () => {
  const view = newView()
  // The record has `pos` but no `position`, so the first call also shows that the former is the
  // fallback.
  const record = { skin: [1], group: 2, pos: 4, fashion: 9, specialIcon: 'x' }
  setHeadView(view, record)
  // Group, position and fashion come from the arguments here; `specialIcon` has no argument and
  // stays the record's.
  setHeadView(view, record, 3, 5, 7)
  expect(composed.mock.calls.map(([, , options]) => options)).toEqual([
    { groupId: 2, position: 4, fashion: 9, specialIcon: 'x' },
    { groupId: 3, position: 5, fashion: 7, specialIcon: 'x' },
  ])
})

test('who hides is drawn in no form, and comes back when the view shows somebody else', () => {
  const draw = vi.spyOn(viewPorts, 'setRoleFigure')
  // Without `grp_role` the view falls to the branch that draws whole figures.
  const view = Object.assign(new Group(), { grp_player: new Group() }) as HeadView
  const seen = [{ hideTs: 1060 }, {}].map((more) => {
    // Ids from 100000 up are no NPCs, so this one goes to `setRoleFigure`. The same view serves
    // both records, which proves that hiding is undone.
    setHeadView(view, { cId: 100_007, ...more })
    return [view.grp_player!.visible, draw.mock.calls.length]
  })
  expect(seen).toEqual([
    [false, 0],
    [true, 1],
  ])
})

test('ranks have medals up to the third', () => {
  const row = { img_bg: new Image(), img_rank: new Image(), lbl_rank: new Label() }
  const view = Object.assign(new Group(), row)
  const seen = [0, 2, 12].map((rank) => {
    setRankItemView(view, { rank })
    // Gives false where the medal stands in for the number, and otherwise the label's text.
    return [row.img_bg.source, row.lbl_rank.visible && row.lbl_rank.text]
  })
  expect(seen).toEqual([
    ['box_guild_rankbg_4_png', 'main@none'],
    ['box_guild_rankbg_2_png', false],
    ['box_guild_rankbg_4_png', '12'],
  ])
})

test('who is who', () => {
  playAs({ uId: 100_007, group: 2, guildId: 0 })
  // `isSelf` takes an id, also as a string, or a record; a record without an id is not the player.
  expect([isSelf('100007'), isSelf({ uId: 100_007 }), isSelf({}), isNpcId(99_999), isNpcId(100_000)]).toEqual(
    [true, true, false, true, false],
  )
  expect([getTitleImage(0), getTitleImage(5)]).toEqual([
    'tip_title_chenghao_100000_2_png',
    'tip_title_chenghao_5_png',
  ])
  // Men and women of a sect share the pictures of all titles but one.
  expect([getTitleImage(100_004, 2, 1), getTitleImage(100_004, 2, 2), getTitleImage(100_003, 2, 2)]).toEqual([
    'tip_title_chenghao_100004_2_png',
    'tip_title_chenghao_100004_3_png',
    'tip_title_chenghao_100003_2_png',
  ])
  // Sect 0 and guild 0 have wordings of their own for belonging to none.
  expect([getSectName(2), getSectName(0), getOwnGuildName()]).toEqual(['华山', '散人', '无'])
})
