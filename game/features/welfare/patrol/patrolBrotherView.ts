/*
 * Lists where a certain NPC of each group is to be found and leads the player to the one that is
 * out now. The current mission, its map and the collected count come from MissionBossList. Patrol
 * and group events ask for a refresh, which sets the list, the picture and the button together; a
 * tap reads the mission again instead of trusting what was drawn.
 */
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { getGroupNpc, NpcPosition } from '../../../core/scenes/sects'
import { PropId } from '../../../shared/propIds'
import { patrols } from '../../../shared/world/patrols'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { LivePage } from '../../../ui/views/livePage'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { MissionBossList } from '../../../world/bosses/missionBossList'
import { type PatrolPlace, PatrolPlaceItem } from './patrolPlaceItem'

/**
 * Only drawn as an icon here; nothing in this class grants it.
 */
const GIFT = { propId: PropId.tili, num: 30 }

/** Where the first disciples patrol. The own one has some stamina to spare. */
export class PatrolBrotherView extends LivePage {
  declare cop_role_8: CommonRoleComp
  declare cop_icon_1: PropItemComp
  declare btn_go: Button
  declare lbl_tip: Label
  declare list_npc_place: List

  constructor() {
    super()
    this.skinName = 'FullFuliShouTuSkin'
  }

  override onReady(): void {
    this.list_npc_place.itemRenderer = PatrolPlaceItem
    // The icon gets a copy, so it cannot alter the shared constant.
    this.cop_icon_1.setProp({ ...GIFT })
    // Each pair becomes one text: [12, 14] and [18, 20] would give two spans with one 、 between
    // them.
    const times = patrols.map(([from, to]) => tr('welfare@patrolTime', { from, to })).join('、')
    this.lbl_tip.text = tr('welfare@patrolTip', { times })
    this.tap(this.btn_go, () => this.go())
    // The group counts too, because it decides whose picture is shown.
    for (const event of ['user_patrolMap_change', 'user_patrolTimes_change', 'user_group_change'] as const)
      this.on(event, this.refreshLater, this)
    this.refresh()
  }

  override onExit(): void {
    releaseFeatureRes('', ['bg_fuli_jiaqun_jpg'])
  }

  protected refresh(): void {
    const { curBrotherMissionId: mission, curBrotherCount: collected } = MissionBossList.i
    const places = findPlaces(mission > 0)
    setListData(this.list_npc_place, places)
    const own = places.find(({ gId }) => gId === getUserField('group'))
    // Without a group, or where the group has no such NPC, the picture stays as it was.
    if (own) this.cop_role_8.setRoleData({ icon: getConfig('npc_json', own.nId)?.icon })
    // Can be tapped only during a patrol whose gift is not yet collected.
    setEnabled(this.btn_go, mission > 0 && !collected)
    this.btn_go.label = tr(collected ? 'main@awded' : 'main@fastGo')
  }

  private go(): void {
    const { curBrotherMissionId: mission, curBrotherMapId: map } = MissionBossList.i
    if (!mission) return
    // With a map id at hand the entry check is skipped. Otherwise it is made with the mission id
    // less its last two digits: 1234 gives 12.
    if (map || MissionBossList.i.checkMapIsCanInto(Math.trunc(mission / 100))) OpenModule.jumpToWb(mission)
  }
}

/** While they do not patrol they are at home. */
function findPlaces(isPatrolling: boolean): PatrolPlace[] {
  // A group without this NPC returns an empty array, which flatMap drops, so it gets no row.
  return Object.values(getConfig('group_json') ?? {}).flatMap(({ id, brotherMap }) => {
    const brother = getGroupNpc(id, NpcPosition.DaShiXiong)
    // Home is the NPC's own missionId, or 0 if it has none. During a patrol a group without a
    // `brotherMap` is listed at home as well.
    const home = brother?.missionId ?? 0
    return brother ? { gId: id, cId: isPatrolling ? (brotherMap ?? home) : home, nId: brother.id } : []
  })
}
