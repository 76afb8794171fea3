/*
 * Shows during a fight how much is left of the weapon skin, clothes, manual and token in use, and
 * which formation bonus applies. The rows are computed from the player's models and handed to a
 * list, whose renderer turns a row into an icon, a bar and a text. Nothing is kept between two
 * builds: an event or a change of a cache block makes the whole list anew.
 */
import type { Label } from '../../../engine/text/label'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { singleton } from '../../../framework/runtime/singleton'
import { Component } from '../../../framework/ui/component'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { openScene } from '../../core/fight/fightScene'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { ArmSkinModel } from '../../models/arm/armSkinModel'
import { MijiModel } from '../../models/newWuxue/mijiModel'
import { FashionModel } from '../../models/role/fashionModel'
import { TokenItemModel } from '../../models/token/tokenItemModel'
import { FashionType } from '../../shared/growth/kinds'
import { setListData } from './listData'

enum EWearQuickType {
  ARM = 0,
  FASHION = 1,
  FORMAT = 2,
  MIJI = 3,
  TOKEN = 4,
}

/** What wears out in fights, and how much of it is left. */
interface WornRow {
  /**
   * Decides the icon, and whether the row is drawn as a bar with numbers or as a formation with
   * its text.
   */
  kind: EWearQuickType
  left: number
  most: number
}

/** Nothing wears out there. */
const gentleScenes = new Set([200001, 200003, 100102, 100202, 100302, 100402, 100502, 100602])

const icons = {
  [EWearQuickType.ARM]: 'arm',
  [EWearQuickType.FASHION]: 'clothes',
  [EWearQuickType.MIJI]: 'wuxue',
  [EWearQuickType.TOKEN]: 'token',
  [EWearQuickType.FORMAT]: 'zhenfa',
}

/** What the bar of a guild's formation is drawn with. */
const formations: Record<number, string | undefined> = { 1: 'atk', 2: 'def' }

/**
 * Gives no rows without an open scene or in a gentle one, so the list is then empty. Otherwise the
 * rows follow the order of the checks below, not the numbers of the enum.
 */
function wornRows(): WornRow[] {
  const scene = openScene()
  if (!scene || gentleScenes.has(scene.cId)) return []
  const rows: WornRow[] = []
  // The defaults turn an undefined durability or count into 0, so such a row still appears, with
  // an empty bar.
  const add = (kind: EWearQuickType, left = 0, most = 0) => rows.push({ kind, left, most })
  const skin = ArmSkinModel.getSkinModelById(getUserField('armSkin'))
  if (skin) add(EWearQuickType.ARM, skin.p?.du, skin.c?.count)
  const clothes = FashionModel.get(FashionModel.getWear(FashionType.CLOTHES) ?? 0)
  if (clothes) add(EWearQuickType.FASHION, clothes.p?.durability, clothes.c?.count)
  const manual = MijiModel.DressData
  if (manual) add(EWearQuickType.MIJI, manual.durability, manual.c?.count)
  const token = TokenItemModel.getUseToken()
  // Unlike the other things, a token with nothing left gets no row, since a du of 0 fails the
  // check.
  if (token?.du) add(EWearQuickType.TOKEN, token.du, token.duMax)
  // A formation does not wear out; 100 of 100 just fills its bar.
  if (singleton(UserInfoService).curTacticsAddInfo) add(EWearQuickType.FORMAT, 100, 100)
  return rows
}

class ArmFashionWearItemRenderer extends Item {
  declare img_type: Image
  declare pro_naijiu: ProgressBar & { thumb: Image; txt_value: Label }
  declare lbl_info: Label

  override onDataUpdate(row: WornRow | null): void {
    // Without data the renderer keeps what it showed before.
    if (!row) return
    const isFormation = row.kind === EWearQuickType.FORMAT
    const { pro_naijiu: bar } = this
    this.currentState = isFormation ? 'zhenfa' : 'naijiu'
    this.img_type.source = `icon_fight_${icons[row.kind]}_png`
    bar.maximum = row.most
    bar.value = row.left
    // False for things that wear out and undefined for tactics other than 1 and 2; both fall back
    // to the thumb picture. A formation with tactics 1 gets progress_fight_atk_png.
    const colour = isFormation && formations[getUserField('tactics')]
    bar.thumb.source = `progress_fight_${colour || 'thumb'}_png`
    bar.txt_value.text = isFormation ? '' : `${tr('main@naijiu')}:${row.left}`
    if (isFormation) this.lbl_info.text = singleton(UserInfoService).curTacticsAddInfo ?? ''
  }
}

/**
 * Together with the cache blocks in onReady these announce changes to what wornRows reads. A new
 * kind of row needs its own event or block here, or it shows old values until something else
 * causes a rebuild.
 */
const events = [
  'current_armSkinDu_change',
  'user_armSkin_change',
  'user_fashion_change',
  'user_cardEsoSkin_change',
  'onUpDateTacticsAddInfo',
  'cur_module_change',
  'user_guild_change',
  'my_fashion_change',
]

/** Lies over a fight and says how worn the player's things are. */
export class WearQuickShowComponent extends Component {
  declare list_wear: List

  constructor() {
    super()
    // It covers the fight, so it must not take the touches meant for what lies below.
    this.touchEnabled = this.touchChildren = false
    this.left = this.right = this.top = this.bottom = 0
    this.skinName = 'WearQuickShowSkin'
  }

  override onReady(): void {
    this.list_wear.itemRenderer = ArmFashionWearItemRenderer
    for (const event of events) this.on(event, this.rebuild, this)
    for (const block of ['Fashion.getList', 'cardEsoterica.getList', 'Token.getList']) {
      cache.onChange(block, this.rebuild, this, this.disposeArr)
      cache.onCache(block, this.rebuild, this, this.disposeArr)
    }
    // The listeners report later changes; this call shows what is already known.
    this.rebuild()
  }

  private rebuild(): void {
    setListData(this.list_wear, wornRows())
  }
}
