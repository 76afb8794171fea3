/*
 * Makes the city out of a mission map: `reconnect` sees to it that a mission is chosen and enters
 * it, and the other overrides give fixed answers. One lasting instance serves everybody who
 * imports it.
 */
import { getConfig } from '../../../framework/data/tables'
import { type FightSnapshot, FightType } from '../../shared/fight'
import { lasting } from './fightDelegate'
import { MissionMapDelegate } from './missionMapDelegate'

const cityRegion = 2003

/** The city, where players stand when nothing else holds them. */
class CitySceneDelegate extends MissionMapDelegate {
  override reconnect(direct = true): Promise<FightSnapshot | null> {
    // A mission chosen before is kept; otherwise the first of the city's region is taken, or 0
    // when the table has none.
    this.cId ||= getConfig('mission_region_json', cityRegion)?.missionId[0]?.missionId ?? 0
    return this.enter(direct)
  }

  override fightType(): FightType {
    return FightType.city
  }

  override res(): string {
    return 'bg_xiangyangcity_main_jpg'
  }

  override bgm(): string {
    return 'bgm_city_mp3'
  }

  override showPlace(): boolean {
    return false
  }

  override isTopBoss(): boolean {
    return false
  }

  override isGuildSplit(): boolean {
    return false
  }
}

export const cityDelegate = lasting(new CitySceneDelegate())
