/*
 * Loads the scenery of the place where the player first appears. The conditions are tried in a
 * fixed order: a running bounty chase, a room, the pending first-fight guide, no sect, and last
 * the sect's own scene. The first that holds decides, so a player with both a running bounty and a
 * room gets the chase picture.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { getConfig } from '../../../framework/data/tables'
import { isFight1GuidePending } from '../../core/player/guideProgress'
import { getUserField } from '../../core/player/userField'
import { sectSceneRes } from '../../core/scenes/sectScene'
import { isOver } from '../../core/time/gameDay'

/** Where a bounty chase may lead, and the picture of that place. */
const chases: [mark: string, picture: (map: string) => string | undefined][] = [
  ['main_', (map) => missionPicture(map.replace('main_', ''))],
  ['mission_', (map) => missionPicture(map.split('_')[1])],
  ['dailyFb_', (map) => dailyBossPicture(map.replace('dailyFb_', ''))],
  ['guildFb_', () => 'bg_dailyGuildboss_battle_1_jpg'],
  ['practice_', () => 'bg_main_fight_1_jpg'],
  ['yumenPass_', () => 'bg_yumenpass_battle_jpg'],
  ['heroLand_', () => 'bg_main_fight_1_jpg'],
]

function missionPicture(id: string): string | undefined {
  // A missing row, or one whose chase is not 1, gives undefined and so no picture.
  return getConfig('mission_json', id)?.chase === 1 ? `bg_mission_${id}_jpg` : undefined
}

function dailyBossPicture(id: string): string | undefined {
  const row = getConfig('mission_daily_json', id)
  return row ? `bg_dailyboss_battle_${row.type}_jpg` : undefined
}

/** Loads what lies behind the first scene, so that the player does not see it come. */
export async function loadFirstBackground(): Promise<void> {
  const bounty = getUserField('bounty')
  const room = getUserField('hangId')
  const sect = getUserField('group')
  if (bounty?.expire && bounty.map && !isOver(bounty.expire)) {
    // The mark may stand anywhere in the text, and the list's order settles a double match.
    // "mission_12_3" is cut to "12" and asks for bg_mission_12_jpg. Without a match nothing is
    // loaded, even if the player has a room.
    const chase = chases.find(([mark]) => bounty.map.includes(mark))
    await loadPicture(chase?.[1](bounty.map))
  } else if (room > 0) await loadPicture(`bg_liangongfang_rect_${room}_jpg`)
  else if (isFight1GuidePending()) await loadPicture('bg_xiangyangcity_main_jpg')
  else if (!sect) await resources.loadGroup('map')
  else {
    const group = `menpai_group_${sect}`
    resources.defineGroup(group, sectSceneRes(sect))
    await resources.loadGroup(group)
  }
}

async function loadPicture(name: string | undefined): Promise<void> {
  if (name) await resources.load(name)
}
