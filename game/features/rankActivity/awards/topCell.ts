/*
 * Fills one podium cell from a ranking row, or leaves its place empty when there is no row. The
 * ranking kind and the competition's id decide whether the holder is drawn as a person with a
 * figure or by name and value alone. The score's caption and the tip button are then set on the
 * same cell.
 */
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { formatBigNumber } from '../../../core/util/bigNumber'
import type { RankRow } from '../../../models/rankDataCache'
import { personOf } from '../../../models/rankedPeople'
import { RushTopManager } from '../../../models/rushTop/rushTopManager'
import { addTapTip } from '../../../ui/items/tapTips'
import { fillPodium, type Podium } from '../../../ui/people/podium'
import { getRankingKind, isGuildId, type RankingKind } from '../kinds'
import type { TopCell } from './rushTopRewardAndAchievementView'

const serverOf = ({ sId }: RankRow) => tr('main@serverShow1', { v: sId })

/**
 * A row without a name still gives a text: an empty one locally, the server's text and a hyphen
 * across servers.
 */
const nameIn: Record<RankingKind, (row: RankRow) => string> = {
  local: ({ name = '' }) => name,
  cross: (row) => `${serverOf(row)}-${row.name ?? ''}`,
  server: serverOf,
}

interface Place {
  place: number
  row: RankRow | undefined
  id: string
  /** What the ranking measures; points without it. */
  title: string | undefined
}

/** One of a competition's first three places: somebody from head to foot, or the flag of a guild or server. */
export function fillTopCell(cell: TopCell, { place, row, id, title }: Place): void {
  const kind = getRankingKind()
  const ofPeople = kind !== 'server' && !isGuildId(id)
  fillPodium(cell, place, row ? holder(row, kind, ofPeople) : null, ofPeople, captionOf(kind))
  cell.lbl_bsx.text = `${tr(title ?? 'main@jifen')}:`
  // The button shows only where lv is there and not 0. Otherwise the tip is also passed as null,
  // so a cell filled again does not keep the old one.
  cell.btn_tip.visible = !!row?.lv
  const tip = row?.lv ? singleton(RushTopManager).getScoreTipTitle(row.score ?? 0) : undefined
  addTapTip(cell.btn_tip, tip ?? null, false, 'up', { x: 0, y: -10 })
}

const captionOf = (kind: RankingKind) => (kind === 'server' ? 'icon_paihang_zi_qufu_' : 'icon_paihang_zi_')

function holder(row: RankRow, kind: RankingKind, ofPeople: boolean): Podium {
  const person = ofPeople ? personOf(row) : row
  // The score is formatted only when lv is missing or 0.
  const value = row.lv ? String(row.lv) : formatBigNumber(row.score)
  // The fields go into a new object, so adding groupId leaves the ranking data as it was.
  const figure = ofPeople ? Object.assign({}, person, { groupId: person.group }) : undefined
  return { name: nameIn[kind](person), value, figure }
}
