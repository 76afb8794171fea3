/*
 * Tries the skill buttons and the signs of charge on a head in a test scene. own builds the head
 * from a charged fighter, taps go in at global coordinates, and the results are read from the
 * released events, the tooltips or the parts themselves. pass moves the time on, which the counts,
 * the flash and the shout depend on. The scene and the list of released events are shared by all
 * tests here.
 */
import { expect, test } from 'vitest'
import { tr } from '../../../framework/data/locale'
import { on } from '../../../framework/runtime/events'
import { FightHeadType, SkillKind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { FightHeadSplitForMe } from '../heads/splitForMe'
import { NOW, testScene } from '../heads/testScene'

const kit = testScene('token', 'unique_skill', 'unique_defense_skill', 'unique_skin_skill')
const { pass } = kit
const { JueXue, MiJi, JueXueDef } = SkillKind
/** One strikes, the other protects. */
const [blade, shell] = [1510803, 1510403]

/**
 * The listeners stay for the whole file, so own empties this list before each head.
 */
const released: string[] = []
on('act_skill', (side: string) => void released.push(`ultimate ${side}`))
on('act_miJi', (side: string) => void released.push(`manual ${side}`))

/**
 * Charged with exactly 50 of 50, and wearing the striking manual. What a case gives in `more`
 * comes last and replaces whole fields, so a new cardEso must bring its own du.
 */
function own(more: Partial<Fighter> = {}): FightHeadSplitForMe {
  released.length = 0
  const rights = { _canJuexue: true, _canMiJi: true }
  const power = { cardSkill: { atk: 2, def: 1 }, cardSkillVal: 50, cardSkillOneCon: 50 }
  const role = { uId: 5, type: FightHeadType.Player, group: 2, ...rights, ...power }
  const head = kit.scene.add(
    { ...role, cardEso: { id: blade, du: 9 }, ...more },
    200,
    300,
    FightHeadSplitForMe,
  )
  pass(100)
  return head
}

const buttons = { ultimate: 'btn_juexue_atk', defence: 'btn_juexue_def', manual: 'btn_juexue_miji' } as const
const tap = (head: FightHeadSplitForMe, which: keyof typeof buttons) => {
  const { btn_miji: face } = head[buttons[which]]!
  const { x, y } = face.toGlobal(75, 75)
  kit.finger.tap(x, y)
}

/**
 * Ends a minute ahead and sets no cd, so the skill is still running when the tap comes.
 */
const runs = (...kinds: SkillKind[]) => ({
  skill: Object.fromEntries(kinds.map((kind) => [kind, { ts: NOW + 60 }])),
})

// An outcome with '@' is the key of a tooltip, the others are entries of `released`. The second
// case also lacks power, which shows that the running time is refused before the charge is looked
// at.
test.each<[string, Partial<Fighter>, keyof typeof buttons, string]>([
  ['enough power for one', {}, 'ultimate', 'ultimate atk'],
  ['the ultimate runs', { ...runs(JueXue), cardSkillVal: 0 }, 'ultimate', 'main@tarvelCd'],
  ['a manual strikes already', runs(MiJi), 'ultimate', 'main@cding2'],
  ['a manual strikes, which leaves the defence free', runs(MiJi), 'defence', 'ultimate def'],
  ['a manual protects already', { ...runs(MiJi), cardEso: { id: shell, du: 9 } }, 'defence', 'main@cding2'],
  ['the ultimate strikes already', runs(JueXue), 'manual', 'main@cding1'],
  ['only the defence runs', runs(JueXueDef), 'manual', 'manual atk'],
  ['the manual is worn out', { cardEso: { id: blade, du: 0 } }, 'manual', 'main@juexueTip2'],
])('a tap when %s', (_when, role, button, outcome) => {
  tap(own(role), button)
  const isRefused = outcome.includes('@')
  // Both lists are compared, so a refusal may release nothing and a release may show no tooltip.
  expect([released, kit.tips]).toEqual(isRefused ? [[], [tr(outcome)]] : [[outcome], []])
})

test('a manual runs, rests and is ready again, each with its own count', () => {
  const head = own({ skill: { [MiJi]: { ts: NOW + 3, cd: NOW + 6 } } })
  const { btn_miji: face } = head.btn_juexue_miji as any
  const look = () => [
    face.lbl_time.visible && face.lbl_time.text,
    face.progress.bg.source,
    face.img_tip.visible,
  ]
  expect(look()).toEqual(['3', 'btn_miji_atk_mask_png', false])
  // 3.6 seconds in, with the 100 ms from own: the run ended at 3, the look changed half a second
  // later, and 2.4 seconds of rest show as 3.
  pass(3500)
  expect(look()).toEqual(['3', 'btn_miji_atk_8_png', false])
  // At 7.1 seconds the rest, over at 6, has had its half second too.
  pass(3500)
  expect(look()).toEqual([false, 'btn_miji_atk_8_png', true])
})

test('others have neither buttons nor a bar where power is of no use', () => {
  const head = own({ uId: 9, _canJuexue: false })
  head.sceneId = 'arena'
  head.refreshAnger()
  const { btn_juexue_atk, btn_juexue_miji, pro_hp } = head
  expect([btn_juexue_atk, btn_juexue_miji, pro_hp.juexue].map((part) => part!.visible)).toEqual([
    false,
    false,
    false,
  ])
})

test('a charge flashes when it fills while it is seen, then it glows', () => {
  const head = own({ cardSkillVal: 20 })
  const { white, light } = (head.pro_hp.juexue as any).pro_1_1
  const shines = () => [white.visible, light.visible]
  expect(shines()).toEqual([false, false])
  // Starts from 20, because the flash belongs to the moment of filling.
  head.setUserInfo({ cardSkillVal: 50 })
  pass(100)
  expect(shines()).toEqual([true, false])
  pass(500)
  expect(shines()).toEqual([false, true])
  head.setUserInfo({ cardSkillVal: 0 })
  pass(100)
  expect(shines()).toEqual([false, false])
})

test('of two ultimates at once the one that attacks is called out', () => {
  const head = own()
  head.juexueShout('atk')
  head.juexueShout('def')
  expect([head.img_juexue_name!.source, head.img_juexue_name!.visible]).toEqual([
    'img_tip_juexue_2_png',
    true,
  ])
  // Time enough for the first shout to go; after it the defence is called out as well, so only the
  // overlap had held it back.
  pass(1100)
  expect(head.img_juexue_name!.visible).toBe(false)
  head.juexueShout('def')
  expect(head.img_juexue_name!.source).toBe('img_tip_juexue_def_2_png')
})
