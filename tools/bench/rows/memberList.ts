/*
 * Compares a list of 50 guild members with a ranking of the same 50 players. Both sides go through
 * browse on one stage, so only the row class, its skin and the data differ. Texts, pictures and
 * the member skin are loaded in setup, outside the measured runs.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { getLocale } from '../../../framework/data/locale'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { JinLanMemberItem } from '../../../game/features/newjinlan/members/memberItem'
import { LEADER, MEMBER } from '../../../game/shared/guild/roles'
import type { Contest } from '../rows'
import { browse, ComposedRow, openRankings, players } from './headList'

const many = players.slice(0, 50)
/**
 * Only the first is LEADER. Every third one is online with the value 1, and the others carry a
 * time: the player at 4 gets uId 5, buildId 0 and online 1699980000.
 */
const members = many.map((player, at) => ({
  ...player,
  uId: at + 1,
  lv: 30,
  fp: player.power,
  role: at ? MEMBER : LEADER,
  buildId: at % 4,
  // Some are here, the others say since when they are not.
  online: at % 3 ? 1_700_000_000 - at * 5000 : 1,
}))

/** The members of a guild, against a ranking of as many players. */
export async function setup(): Promise<Contest> {
  const stage = await openRankings()
  await Promise.all([getLocale().init('jinlan'), resources.load('brother_contract_build_json')])
  await resources.loadGroup('guildManage')
  JSONParseClass.setData(await resources.load('theme_jinlanpu_json'))
  return {
    ours: () => browse(stage, JinLanMemberItem, 'ItemListJinlanpuMamberSkin', members),
    reference: () => browse(stage, ComposedRow, 'ComposedRowSkin', many),
    dispose: () => stage.dispose(),
  }
}
