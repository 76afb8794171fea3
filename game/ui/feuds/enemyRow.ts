/*
 * Fills a list's row for an enemy and tells whether he may still be paid back. `fillEnemyRow` puts
 * what is special to enemies on top of `fillFriendRow`, and gives the row a countdown that fetches
 * the list anew once the enemy is to be forgotten.
 */
import { tr } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { PropModel } from '../../core/items/propModel'
import type { Block } from '../../core/net/replies'
import { fetchEnemies } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { getSceneConfig } from '../../core/scenes/sceneKeys'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { PropId } from '../../shared/propIds'
import type { MissionRow } from '../../shared/world/rows'
import { type FriendRecord, fillFriendRow, isOnline } from '../people/friendRows'
import { setGrey } from '../widgets/greyed'
import type { HuntRow, Words } from './huntRow'

/** Somebody who has killed the player. `bnum`: how often he may still be paid back; at `tl` he is forgotten. */
export type EnemyRecord = FriendRecord &
  Pick<Block<'Enemy.getList'>['l'][number], 'stage' | 'isHide' | 'bnum' | 'tl'>

export function fillEnemyRow(row: HuntRow, enemy: EnemyRecord, words: Words): void {
  const { stage = '', bnum, tl, isHide } = enemy
  row.currentState = 'state_2'
  fillFriendRow(row, enemy)
  row.img_bg.source = 'box_enemy_1_png'
  row.img_level.visible = row.btn_catch.visible = false
  const isLost = enemy.sId !== getUserField('sId') && !stage
  // Has to come after `fillFriendRow`, whose text in this label it replaces.
  if (isLost) row.lbl_time.text = tr('main@unknown')
  row.lbl_killTimes.text = tr(`${words}@canPoliceNum`, { v: bnum })
  row.btn_kill.visible = isOnline(enemy) && !isHide && !isLost
  const scene = getSceneConfig<MissionRow>(stage)
  // True keeps the button in colour: that takes an attempt left, a `zhuibuLing` in hand and a
  // scene with `pk`. With `bnum` 0 the button still shows, but grey.
  setGrey(row.btn_kill, bnum > 0 && PropModel.getNum(PropId.zhuibuLing) > 0 && !!scene?.pk)
  const isTemporary = !isOver(tl)
  row.grp_linshi.visible = isTemporary
  row.lbl_countdown.text = ''
  // Null is handed over as well, so that a row reused for somebody else does not keep the former
  // countdown. The end is a second after `tl`: five seconds before `tl` the label starts at
  // 00:00:06.
  row.endWith(
    isTemporary
      ? new Countdown({
          component: row.lbl_countdown,
          endTime: tl + 1,
          format: 'hh:mm:ss',
          complete: fetchEnemies,
        })
      : null,
  )
}

/** Whether the player may still go after him, which he is told when not. */
export function canPayBack({ bnum }: EnemyRecord, words: Words): boolean {
  if (bnum <= 0) tooltipTR(`${words}@tip5`)
  return bnum > 0
}
