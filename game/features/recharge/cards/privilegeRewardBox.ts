/*
 * Opens a box listing the rewards that buying a card brings along, in sections of a picture and
 * some awards. The sections are worked out once on opening, from the running activities, the
 * player's record and the tables. Sections that no longer apply are left out, while the one for
 * patrons stays.
 */
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityConf } from '../../../core/activity/activityTables'
import { getUserField } from '../../../core/player/userField'
import type { AwardRow } from '../../../shared/tables'
import { PaperPropItem } from '../../../ui/items/propItem'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

interface Section {
  /**
   * Part of the picture's name, so the spelling must match it: 'frist' asks for
   * tip_frist_reward_png.
   */
  title: 'frist' | 'recharge' | 'vip'
  awards: AwardRow[]
}

/** How many days of the daily offer there are. */
const DAYS = 3

/** What buying a card brings besides: the rewards for a first payment, for the day's, and for new levels of patrons. */
export class PrivilegeRewardBox extends UIComponent {
  declare list: List

  static show(key: 'tq1' | 'tq2'): PrivilegeRewardBox {
    return UIOpen.openBox(new PrivilegeRewardBox(key))
  }

  constructor(private readonly key: 'tq1' | 'tq2') {
    super()
    this.skinName = 'PanelTequanRewardSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = PrivilegeRewardItem
    setListData(this.list, sections(this.key))
  }
}

class PrivilegeRewardItem extends Item {
  declare img_title: Image
  declare list: List

  override onReady(): void {
    this.list.itemRenderer = PaperPropItem
  }

  override onDataUpdate(section: Section | null): void {
    if (!section) return
    this.img_title.source = `tip_${section.title}_reward_png`
    setListData(this.list, section.awards)
  }
}

function sections(key: 'tq1' | 'tq2'): Section[] {
  const state = ActivityManager.getActivity('dailyWelfare')?.state
  // Counts the entries of awardNum; with 0 to 2 the day's section shows, with 3 it is gone.
  // Without the activity there is no state, and the section is dropped too.
  const taken = state?.awardNum.length ?? 0
  // The card tq2 lists the awards of three levels joined in one row, tq1 those of the first alone.
  const levels = key === 'tq2' ? [1, 2, 3] : [1]
  const all: (Section | false)[] = [
    !!ActivityManager.getActivity('firstRecharge') &&
      getUserField('firstRecharge') < 2 && { title: 'frist', awards: firstOf('firstRecharge') },
    !!state && taken < DAYS && { title: 'recharge', awards: firstOf('dailyWelfare') },
    { title: 'vip', awards: levels.flatMap((level) => getConfig('vip_json', level)?.awards ?? []) },
  ]
  // A condition that fails leaves false in the array, which is taken out here.
  return all.filter((section) => section !== false)
}

/**
 * Awards of the first detail of the first entry. A gap anywhere on the way gives an empty list, so
 * the section would still show, without awards.
 */
const firstOf = (id: string): AwardRow[] => getActivityConf(id)?.list[0]?.detail[0]?.awards ?? []
