/*
 * Picks one of three views from the table row of an item, fills that one and hides the other two.
 * An item that fits none hides all three, and the returned kind tells the caller which case it
 * was. The weapon on show is held between calls, so each new prize, like the end of the show,
 * begins by releasing what the former one left.
 */
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import { getItemRow } from '../../core/items/itemTables'
import { getUserField } from '../../core/player/userField'
import { setKnownSource } from '../../core/view/layout'
import { FashionModel } from '../../models/role/fashionModel'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { type ArmView, showArmView } from '../items/armView'
import type { FigureView } from '../people/avatarFigure'
import { clearAvatar } from '../people/avatarFigure'
import { setRoleFigure } from '../people/roleFigure'

/** How a great prize is shown off: worn by the player, as his weapon, or as a picture. */
export type PrizeKind = 'role' | 'arm' | 'miji'

interface PrizeParts {
  role: FigureView
  arm: ArmView
  picture: Image
}

export class PrizeShow implements Disposable {
  private weapon: Disposable | null = null

  constructor(private readonly parts: PrizeParts) {}

  /** Nothing for what cannot be shown off. */
  show(itemId?: number): PrizeKind | undefined {
    // The former prize goes first; else `weapon` would be overwritten while its view still runs,
    // and nobody could release it.
    this.dispose()
    const kind = kindOf(itemId)
    const { role, arm, picture } = this.parts
    role.visible = kind === 'role'
    arm.visible = kind === 'arm'
    picture.visible = kind === 'miji'
    const worn = kind === 'role' && FashionModel.getConf(FashionModel.itemToId(itemId!) ?? 0)
    if (worn) setRoleFigure(role, { ...getUserField(), fashion: FashionModel.wornWith(worn.id, worn.type) })
    if (kind === 'arm') this.weapon = showArmView(arm, undefined, itemId)
    const source = `img_miji_${getItemRow(itemId ?? 0)?.icon}_png`
    if (kind === 'miji') setKnownSource(picture, source)
    return kind
  }

  dispose(): void {
    clearAvatar(this.parts.role)
    this.weapon?.dispose()
    this.weapon = null
  }
}

/**
 * The effect is asked before the type, so a fashion item is worn whatever its type says. No id, 0
 * or an id without a row gives undefined.
 */
function kindOf(itemId?: number): PrizeKind | undefined {
  const row = itemId ? getItemRow(itemId) : null
  if (row?.effectType === ItemEffectType.fashion) return 'role'
  if (row?.type === ItemType.armSkin) return 'arm'
  return row?.type === ItemType.miji ? 'miji' : undefined
}
