/*
 * Draws the entries of the token panel's two lists: the small ones in the strip with badge,
 * selection mark and status text, and the big picture with its name. Both look up their token by
 * id through tokenOf, so owned and missing tokens take the same path. A strip entry learns which
 * token is chosen from the session value under SELECTED, so the panel must set that before the
 * strip is drawn.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { Item, TabItem } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getUserField } from '../../core/player/userField'
import { getSessionValue } from '../../core/session/sessionValues'
import { CREAM, GREEN, RED } from '../../core/view/colours'
import { setQualityColor } from '../../core/view/format'
import { TokenItemModel } from '../../models/token/tokenItemModel'
import type { PropItemComp } from '../../ui/items/propItemComp'
import { setGrey } from '../../ui/widgets/greyed'

/** The token that the open panel shows; its strip reads it. */
export const SELECTED = 'token_selectTokenId'

const colours = { worn: GREEN, tooEarly: RED, missing: CREAM }

/**
 * For an id that getById does not find, create supplies a model, so callers have no undefined to
 * handle.
 */
export const tokenOf = (id: number): TokenItemModel => TokenItemModel.getById(id) ?? TokenItemModel.create(id)

export class TokenTabItem extends TabItem {
  declare icon: PropItemComp
  declare red: RedPointView
  declare img_selected: Image
  declare grp_tip: Group
  declare lbl_tip: Label

  override onDataUpdate(entry: { name: number } | null, key: string): void {
    super.onDataUpdate(entry, key)
    if (!entry) return
    // The entry's name is the token's id, as the panel uses ids for the names of its tabs.
    const token = tokenOf(entry.name)
    this.icon.propId = token.cId
    setGrey(this.icon, token.isHas)
    this.red.funName = `令牌|${token.cId}`
    this.img_selected.visible = getSessionValue(SELECTED) === token.cId
    const tip = tipOf(token)
    this.grp_tip.visible = !!tip
    if (!tip) return
    this.lbl_tip.text = tip.text
    this.lbl_tip.textColor = tip.colour
  }
}

/**
 * The order of the checks decides: a missing token says only that it is missing, and a worn one
 * says so whatever level it needs. If a token needs level 50, a player at 49 sees the level text
 * and one at 50 sees no tip.
 */
function tipOf({ isHas, isUse, needLv }: TokenItemModel): { text: string; colour: number } | undefined {
  if (!isHas) return { text: tr('token@noHas'), colour: colours.missing }
  if (isUse) return { text: tr('token@hasWare'), colour: colours.worn }
  if (needLv > getUserField('lv'))
    return { text: tr('token@ware_req2', { 0: needLv }), colour: colours.tooEarly }
  return undefined
}

export class TokenBigItem extends Item {
  declare lbl_name: Label
  declare icon_token: Image

  override onDataUpdate(id: number | null): void {
    if (!id) return
    const token = tokenOf(id)
    this.lbl_name.text = token.name
    setQualityColor(this.lbl_name, token.quality)
    this.icon_token.source = `item_${token.itemC?.icon}_1_png`
  }
}
