/*
 * Orders wanted players and fills a list row for each. The server's status serves as the online
 * flag that the friend list's helpers expect, so both sorting and filling put it under that name
 * first. What friends and wanted players have in common is filled by the friend row's helper, and
 * the rest is set on top of it.
 */
import { tr } from '../../../framework/data/locale'
import type { AnswerTo } from '../../core/net/replies'
import { getKillTitle } from '../../core/player/killTitle'
import { getSceneConfig } from '../../core/scenes/sceneKeys'
import { timestampFormat } from '../../core/time/timeTexts'
import type { MissionRow } from '../../shared/world/rows'
import { type FriendRecord, fillFriendRow, isOnline, sortFriendList } from '../people/friendRows'
import type { HuntRow, Words } from './huntRow'

/** Somebody whom everybody may arrest. `killNum`: how many players he has killed; `kill` makes his name. */
export type KillerRecord = FriendRecord &
  Pick<AnswerTo<'by.c'>['l'][number], 'stage' | 'isHide' | 'status' | 'killNum' | 'kill'>

/** The least who is called something for his kills. */
const firstTitle = 2
/**
 * Both ends count: titles 2 to 5 have a picture, 1 and 6 would show none.
 */
const lastTitle = 5

/** Those who play come first, then those who left last. */
export const sortKillers = (killers: readonly KillerRecord[]): KillerRecord[] =>
  sortFriendList(killers.map((killer) => ({ ...killer, online: killer.status })))

export function fillKillerRow(row: HuntRow, killer: KillerRecord, words: Words): void {
  const { status: online, acTime, killNum, stage = '', isHide } = killer
  row.currentState = 'state_2'
  // Comes before the lines below, so that what they set stands.
  fillFriendRow(row, { ...killer, online })
  row.img_bg.source = 'box_chase_1_png'
  row.btn_kill.visible = row.grp_linshi.visible = false
  // Ends what the row may still hold from a record shown in it before.
  row.endWith(null)
  row.lbl_killTimes.text = tr('main@police_killNum', { num: killNum })
  row.lbl_killTimes.visible = killNum > 0
  const { id } = getKillTitle(killer.kill)
  row.img_level.visible = firstTitle <= id && id <= lastTitle
  if (row.img_level.visible) row.img_level.source = `icon_chase_title_${id}_png`
  const isHere = isOnline({ ...killer, online })
  if (!isHere) {
    const since = acTime ? timestampFormat(acTime) : ''
    // The constable says "offline" and the time, friends the time alone; without a time both say
    // just "offline".
    row.lbl_time.text = words === 'police' || !since ? tr('main@offline') + since : since
  }
  // A stage without a scene's row gives no pk value, so the button stays hidden there too.
  row.btn_catch.visible = isHere && !isHide && getSceneConfig<MissionRow>(stage)?.pk === 1
}
