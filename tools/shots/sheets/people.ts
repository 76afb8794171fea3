/*
 * Draws figures, heads and boss entries together on one night-coloured sheet. The records above
 * showPeople hold times as offsets in seconds, which it turns into server times while drawing.
 * Each component gets its skin, is put on the stage and then receives its data.
 */
import { Image } from '../../../engine/ui/image'
import { display } from '../../../framework/runtime/display'
import { serverNow } from '../../../game/core/time/serverClock'
import { CommonRoleComp } from '../../../game/ui/people/commonRoleComp'
import { type HeadData, HeadItemComp } from '../../../game/ui/people/headItem'
import type { RoleFigureData } from '../../../game/ui/people/roleFigure'
import { DailyBossItem, type ShownBoss } from '../../../game/ui/widgets/dailyBossItem'

const man = [1, 2, 3, 2, 1, 2, 0, 2, 2]
const woman = [2, 3, 5, 2, 2, 1, 2, 0, 3]

const figures: RoleFigureData[] = [
  { skin: man, groupId: 6, position: 2 },
  { skin: woman },
  { skin: woman, fashion: [0, 0, 210011] },
  { icon: 8 },
  { icon: 5, disable: true, nextTime: 600 },
]

const heads: HeadData[] = [
  { skin: man, name: '萧孤城', cShow: 1 },
  { skin: woman, name: '楚红袖', group: 3, cShow: 2 },
  { icon: 6, name: '风雷刀', cShow: 3 },
  { skin: man, name: '陆听雪', nextTime: 300 },
]

/**
 * Fields in more are spread last and replace the defaults, so a caller names just what differs
 * from a living, unlocked boss.
 */
const boss = (more: Partial<ShownBoss>): ShownBoss => ({
  name: '剪径水匪',
  monsterLv: 12,
  hpPercent: 0.6,
  c: null,
  nextTime: 0,
  monsterIcon: 34,
  mvRes: '',
  isLock: () => false,
  isAlive: () => true,
  iconRes: () => 'role_half_34_png',
  ...more,
})

export function showPeople(): void {
  const ground = new Image('box_panel_night_png')
  Object.assign(ground, { width: display.stageW, height: display.stageH })
  display.stage.addChild(ground)
  const now = serverNow()
  // Three figures to a row: the fifth, at index 4, stands at x 240 and y 540. The heads begin at
  // 520 and 560, where a sixth figure would be in their way.
  figures.forEach((record, at) => {
    const role = new CommonRoleComp()
    role.skinName = 'CommonRoleSkin'
    Object.assign(role, {
      x: -10 + (at % 3) * 250,
      y: 60 + Math.floor(at / 3) * 480,
      scaleX: 0.6,
      scaleY: 0.6,
    })
    display.stage.addChild(role)
    // Without a nextTime the inner spread adds nothing; with 600 it replaces the offset by the
    // moment ten minutes from now.
    role.setRoleData({ ...record, ...(record.nextTime && { nextTime: now + record.nextTime }) })
    // Chosen by position, so reordering figures gives the speech to another one.
    if (at === 3) role.talkMotion('江湖路远，有缘再会。', false, 0, 60_000)
  })
  heads.forEach((record, at) => {
    const head = new HeadItemComp()
    head.skinName = 'CommonPlayerHeadSkin'
    Object.assign(head, {
      x: 520 + (at % 2) * 110,
      y: 560 + Math.floor(at / 2) * 140,
      scaleX: 0.6,
      scaleY: 0.6,
    })
    display.stage.addChild(head)
    head.setHeadData({ ...record, ...(record.nextTime && { nextTime: now + record.nextTime }) })
  })
  // One boss as he is by default, one dead and due back in 900 seconds, one locked.
  const bosses = [boss({}), boss({ isAlive: () => false, nextTime: now + 900 }), boss({ isLock: () => true })]
  bosses.forEach((each, at) => {
    const item = new DailyBossItem()
    item.skinName = 'WorldBossItemSkin'
    Object.assign(item, { x: 60 + at * 230, y: 1040, scaleX: 0.6, scaleY: 0.6 })
    display.stage.addChild(item)
    item.refreshView(each, at + 1)
  })
}
