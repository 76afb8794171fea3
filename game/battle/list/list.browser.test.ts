/*
 * Runs the fight list and the window of fight settings in a browser with timers moved by hand. The
 * first test opens a fight from a snapshot, reads the drawn rows and follows a tapped button to
 * the chosen target. The other two press check boxes in the settings window and compare three
 * things: what was asked of the server, which tips appeared and which boxes stayed checked.
 * Settings plays the server by writing each accepted value into the cache.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { type FightRole, FightType, FightHeadType as Kind } from '../../shared/fight'
import { openFight, playFights, snapshot, TestPlace } from '../panel/testing'
import type { FighterListItem } from './fighterListItem'
import { PanelPatternSetSkin } from './patternSet'

const timers = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] as const
const game = playFights(
  () => ({
    lv: 3,
    mlv: 3,
    mainTask: { id: 6, do: 0 },
    pvpSets: { atkRange: 0, crossAtkRange: 0, beatBack: 0, autoSkill: 0, autoDefSkill: 0 } as any,
  }),
  [...timers],
)
const { tips } = game

const names = ['btn_fight', 'btn_view', 'btn_snatch', 'btn_showInfo'] as const

test('rows offer what can be done, and the list closes with what is chosen', async () => {
  const scene = snapshot()
  const player = (id: number, guild: number): FightRole => ({
    id,
    uId: id,
    guild,
    type: Kind.Player,
    hp: 50,
    maxHp: 200,
  })
  // Three players for the three icons: a stranger from guild 3, a guild mate, and a mate who is
  // also named in atkIds below and so shows as an attacker.
  scene.ps.push(player(10, 3), player(11, 7), player(12, 7))
  // The bosses cover the three states of a row: held by player 10 and open to a fight, dead until
  // second 1005, and held by the player himself.
  scene.ms = [
    { id: 100, cId: 137, type: Kind.Boss, hp: 9, maxHp: 9, target: 10 },
    { id: 101, cId: 137, type: Kind.Boss, hp: 0, maxHp: 9, nextTime: 1005 },
    { id: 102, cId: 137, type: Kind.Boss, hp: 9, maxHp: 9, target: 5 },
  ]
  scene.atkIds = ['12']
  const place = new TestPlace()
  const panel = openFight(place, scene)
  panel.showHideFighters()
  // The rows exist and have their data just after some frames have been drawn.
  game.finger.frames(3)
  const list = panel._fighterSelect!
  const rows = list.list.children as readonly unknown[] as FighterListItem[]
  const looks = rows.map(({ grp_info, img_icon, ...row }) => {
    if (!grp_info.visible) return 'title'
    // The slice takes off 'btn_', and offers come out in the order of names, not in that of the
    // row.
    const offers = names.filter((name) => row[name].visible).map((name) => name.slice(4))
    return [img_icon.source, ...offers].join(' ')
  })
  expect(looks).toEqual([
    'title',
    'icon_type_fight_1_1_png fight view',
    'icon_type_fight_1_2_png fight view',
    'icon_type_fight_1_3_png fight view',
    'title',
    'icon_type_fight_2_png fight snatch',
    'icon_type_fight_2_png',
    'icon_type_fight_2_png',
  ])
  // Row 6 is the dead boss, five seconds before his return; row 7 is the boss whose target is the
  // player.
  expect([rows[6]!.lbl_time.text, rows[7]!.lbl_owner.text]).toEqual(['00:00:05', '我是归属'])

  // Whoever stands between the player and the boss is the target.
  rows[5]!.btn_snatch.dispatch('touchTap')
  await vi.advanceTimersByTimeAsync(0)
  expect([place.asked, panel._myTarget, list.visible]).toEqual([['select 10'], 10, false])
  panel.showHideFighters()
  // A command for another scene's id must leave this list open; hideMe sends the list's own id and
  // closes it.
  put('select_fighter_cmd', { cmd: 'hide' }, 'main_999')
  expect(list.visible).toBe(true)
  list.hideMe()
  expect(list.visible).toBe(false)
})

/** As the finger does. */
function press(box: CheckBox): Promise<unknown> {
  // The box is flipped before the event, so the handler sees the new state and a refusal shows as
  // the box flipped back. Moving the clock by 0 lets the awaited answer arrive before the caller
  // looks.
  box.selected = !box.selected
  box.dispatch('change')
  return vi.advanceTimersByTimeAsync(0)
}

class Settings extends TestPlace {
  override fightSet = async (set: string, value: unknown) => {
    this.asked.push(`${set} ${value}`)
    const reply = this.answer(set)
    // The value reaches the cache just after an answer. Without one the setting stays as it was,
    // which the test uses to see a box return to its old state.
    if (reply) cache.update({ 'User.getInfo': { i: { pvpSets: { [`@s.${set}`]: value } } } })
    return reply
  }
}

test('the player hears what the server has noted of his ways', async () => {
  const place = new Settings()
  const box = PanelPatternSetSkin.show('main_201', FightType.worldboss, place)
  await press(box.check_2)
  expect([box.check_1.selected, box.check_2.selected]).toEqual([false, true])
  // Refused because box 3 is still off: it gives a tip and no request. After box 3 is checked the
  // same press goes through.
  await press(box.check_4)
  expect(box.check_4.selected).toBe(false)
  await press(box.check_3)
  await press(box.check_4)
  // From here the server gives no answer, so the last request is noted in asked but brings no tip
  // and leaves the box unchecked.
  place.answer = () => undefined
  await press(box.check_5)
  expect(box.check_5.selected).toBe(false)
  expect(place.asked).toEqual(['atkRange 1', 'beatBack 1', 'autoSkill 1', 'autoDefSkill 1'])
  expect(tips).toEqual(['已切换为全体模式', '请先开启自动反击', '已开启自动反击', '已开启反击时施展绝学'])
  put('leave_fight_scene')
  expect(box.isEnter).toBe(false)
})

test('between servers the own one can be spared, and a guild’s home knows one way only', async () => {
  class Cross extends Settings {
    override isCross = () => true
  }
  const place = new Cross()
  const box = PanelPatternSetSkin.show('', FightType.crossToken, place)
  // Between servers the choice is written to crossAtkRange, not to atkRange as in the test above.
  await press(box.check_6!)
  expect([place.asked, tips.at(-1)]).toEqual([['crossAtkRange 2'], '已切换为本服模式'])
  UI.remove(box)
  const home = PanelPatternSetSkin.show('', FightType.guildBoss, place)
  await press(home.check_2)
  // The count is still 1 from the press before: the refused box asked nothing and gave a tip.
  expect([place.asked.length, tips.at(-1), home.check_2.selected]).toEqual([1, '当前副本只能帮会模式', false])
  UI.remove(home)
  // Who comes with the other way may change to this one.
  cache.update({ 'User.getInfo': { i: { pvpSets: { '@s.crossAtkRange': 1 } } } })
  const other = PanelPatternSetSkin.show('', FightType.guildBoss, place)
  await press(other.check_1)
  expect(place.asked.at(-1)).toBe('crossAtkRange 0')
  UI.remove(other)
})
