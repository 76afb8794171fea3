import { openGrown } from '../player'
import type { Screen } from '../screen'

const inGuild = (name: string, ...place: unknown[]) =>
  openGrown(name, 'openNewJinLan', 42, place, { guild: '听雪楼' })

export const screens: Screen[] = [
  { name: 'guild-donations', shows: 'JinLanBuildView', steps: inGuild('gongsunsheng', 'build') },
]
