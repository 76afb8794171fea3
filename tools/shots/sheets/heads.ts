/*
 * Draws a sheet of fight heads over a battle background, one for each entry of states. An entry
 * holds the fighter's fields and, where fields aren't enough, a call to make on the finished head.
 * showHeadSheet draws the same entries with either of two head classes, so both can be compared
 * place by place.
 */
import { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import type { Fighter } from '../../../game/battle/fighter'
import { FightHead } from '../../../game/battle/heads/fightHead'
import type { FightHeadBase } from '../../../game/battle/heads/fightHeadBase'
import { FightHeadSplit } from '../../../game/battle/heads/split'
import { BareScene } from '../../../game/battle/heads/testing'
import { serverNow } from '../../../game/core/time/serverClock'
import { FightHeadType as Kind } from '../../../game/shared/fight'

/**
 * Typed on the base class, so that one act works for both kinds of head.
 */
type Act = (head: FightHeadBase) => void

/**
 * Fixed when the module loads, not when the sheet is drawn; a sheet drawn ten seconds later has 85
 * seconds left on its timers.
 */
const soon = serverNow() + 95

/**
 * The order decides the place on the sheet, five to a row. The twenty entries fill four rows, and
 * another would start a fifth.
 */
const states: [Partial<Fighter>, Act?][] = [
  [
    { type: Kind.Boss, name: '黑风寨主', icon: 1, lv: 62, isBossOwner: true, target: 3 },
    (h) => h.setOwner({ id: 3, name: '玄清子' }),
  ],
  [{ icon: 4, isChoose: true }, (h) => h.onUpDateEnemyState(true)],
  [{ icon: 5, hp: 50, equipMaster: 6, token: { cId: 920 } }, (h) => h.fightStatus(true)],
  [{ icon: 8, hp: 1, forceFriend: true, kill: 9999 }],
  [{ icon: 7, name: '沈青崖青崖', bountyTs: soon, equipMaster: 10, isAtk: true }],
  [{ icon: 13, hideTs: soon }],
  [{ icon: 14, type: Kind.Biaoche, carId: 1, escortTime: soon, name: '威远镖车' }],
  [{ type: Kind.PickItem, icon: 101, name: '灵芝', hp: undefined }, (h) => h.pickItem(true)],
  [{ icon: 2, hp: 0, _canReborn: true }],
  [{ icon: 12, hp: 0, nextTime: soon }],
  [
    {
      icon: 11,
      buffs: [
        { id: 40, duration: soon },
        { id: 42, duration: soon },
      ],
    },
  ],
  [{ icon: 16, buffs: [{ id: 43, duration: soon }] }],
  [{ icon: 15, sId: 12, _offline_: true }],
  [{ skin: [1, 2, 2, 1, 2, 2, 0, 3, 2], group: 2, pos: 4, isCrossThreadHolder: true, holder: 1 }],
  [{ icon: 3, huntTime: soon, nextAoeTime: soon, firstAtk: 1, fadeTime: soon }],
  [{ icon: 1 }, (h) => h.oneTalk('小心！他们人多，先救人再说。', 'right', 60_000)],
  [{ skin: [2, 3, 5, 2, 1, 2, 3, 0, 2], group: 3 }, (h) => h.addHeal()],
  [{ skin: [1, 1, 6, 1, 1, 1, 0, 0, 1], group: 1, arm: 9 }, (h) => h.skillShout('万钧雷音')],
  [{ icon: 8, group: 5, skill: { 3: { ts: soon } } }],
  [{ icon: 7, group: 4 }, (h) => h.oneTalk('小心身后！', 'left', 60_000)],
]

export function showHeadSheet(isSplit: boolean): void {
  const scene = new BareScene()
  const ground = new Image('bg_main_fight_1_jpg')
  // Index 0 keeps the ground behind the heads.
  scene.addChildAt(ground, 0)
  display.stage.addChild(scene)
  states.forEach(([role, act], i) => {
    // Entry 7, for example, lands in the third column of the second row, at x 375 and y 360.
    const head = scene.add(
      role,
      77 + (i % 5) * 149,
      170 + Math.floor(i / 5) * 190,
      isSplit ? FightHeadSplit : FightHead,
    )
    // Runs after the head has been created and added with its role; entries without an act are
    // left as they are.
    act?.(head)
  })
}
