/*
 * Lists the people of one house, those of the highest quality first. The house number given to
 * show is kept until onReady, which fetches the meetings from the partner model and hands them to
 * the list, where FateFindNpcItem draws each.
 */
import { getConfig } from '../../../../framework/data/tables'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getBuildingNpcAwards } from '../../../models/partner/partnerModel'
import type { TravelMeeting } from '../../../shared/growth/rows/travel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { FateFindNpcItem } from './fateFindNpcItem'

/** Whom one can meet in one of the houses. */
export class FateFindBuildingBox extends UIComponent {
  declare lbl_title: Label
  declare list: List

  static show(building: number): FateFindBuildingBox {
    return UIOpen.openBox(new FateFindBuildingBox(building))
  }

  constructor(private readonly building: number) {
    super()
    this.name = 'FateFindBuildingBox'
    this.skinName = 'ListRelationshipFindSkin'
  }

  override onReady(): void {
    const quality = ({ npc }: TravelMeeting) => getConfig('npc_json', npc)?.quality ?? 0
    const people = getBuildingNpcAwards(this.building)
    this.lbl_title.text = people[0]?.name ?? ''
    this.list.itemRenderer = FateFindNpcItem
    // toSorted works on a copy, so the order of the array from the model is untouched. People of
    // equal quality keep their order, and one without a table row counts as quality 0.
    setListData(
      this.list,
      people.toSorted((a, b) => quality(b) - quality(a)),
    )
  }
}
