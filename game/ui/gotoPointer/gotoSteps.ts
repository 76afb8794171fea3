import { getConfig } from '../../../framework/data/tables'
import { getUserField } from '../../core/player/userField'
import { getGroupMapId, getGroupMissionId } from '../../core/scenes/sects'
import { GroupTaskModel } from '../../models/quests/groupTaskModel'
import { SERIES_DONE } from '../../shared/growth/sectSeries'

/** Makes names of controls of rows of the goto table; both carry arguments behind bars. */
export function toKeys(goto: string): string {
  const keys = goto.split(',').flatMap((entry) => {
    const [id, ...args] = entry.split('|')
    const key = getConfig<string | null>('goto_json', `${id}.key`)
    if (!key) console.log('no way to', entry)
    return key ? [key, ...args].join('|') : []
  })
  return keys.join(',')
}

const sectMap = 'guide_group_mission_c'
const monsters = 'guide_monsters_c'
const sectQuest = 'guide_sect_quest_c'
const CHAPTER = 1

/** The controls to touch, one after the other. */
export function toSteps(keys: string): string[] {
  const steps = keys.split(',').flatMap((key) => {
    if (key.startsWith(monsters)) return wayToMonsters(key)
    if (key === sectQuest) return wayToSectQuest()
    return key.startsWith(sectMap) ? wayToSect(key) : key
  })
  return steps.filter(Boolean)
}

/** To those of the last chapter that is open to the player and was made for his level, or for the one that is named. */
function wayToMonsters(key: string): string[] {
  const { lv, mainTask } = getUserField()
  const most = Math.min(lv, Number(key.split('|')[1] ?? lv))
  const maps = Object.values(getConfig('map_json')!)
  const open = maps.filter((map) => map.type === CHAPTER && (map.entTaskId ?? 0) <= mainTask.id)
  const { id, groupId } = open.filter((map) => map.lv <= most).at(-1) ?? open[0]!
  const [outside] = getConfig('mission_region_json', groupId)!.missionId
  return [
    `guide_btn_map_c|${id}`,
    'guide_btn_wbfight',
    `guide_enter_mission_c|${outside!.missionId}`,
    'guide_prey_c',
  ]
}

const menu = 'guide_menu_group'
const mapButton = 'guide_group_map_btn_c'
const enter = (sect: number, inner = false) => `guide_enter_mission_c|${getGroupMissionId(sect, inner)}`

/** Into the map of a sect, "0" being the player's own; the way to others leads over the world map. */
function wayToSect(key: string): string[] {
  const own = getUserField('group') || 0
  const [, id, level] = key.split('|')
  if (id === undefined) return own ? [menu, enter(own), mapButton] : [menu]
  const isInner = level === '2'
  const sect = Number(id) || own
  if (!sect) return [menu]
  if (sect === own) return [menu, enter(sect, isInner)]
  const way = [`guide_btn_map_c|${getGroupMapId(sect)}`, enter(sect, isInner)]
  return own ? [menu, enter(own), mapButton, ...way] : [menu, ...way]
}

/** To the running one, to its reward at the edge of the screen, or to the sect's master, who has the next. */
function wayToSectQuest(): string[] {
  const quest = GroupTaskModel.getCurrent()
  if (!quest) return [menu]
  if (quest.isRunning) return quest.isDone ? ['guide_task_info_group'] : toSteps(toKeys(quest.c!.goto ?? ''))
  const master = [menu, 'guide_group_pos102']
  return quest.index === SERIES_DONE ? master : [...master, 'talk_action|4']
}
