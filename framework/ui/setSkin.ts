import type { SkinClass } from '../../engine/ui/skin'
import { UIComponent } from './uiComponent'

type Skinned = { skinName: unknown } | { itemRendererSkinName: unknown }

/** The skin of a view or, for a list, of its rows. */
export function setSkin(target: Skinned, skin: string | SkinClass, then?: () => unknown): void {
  if ('itemRendererSkinName' in target) target.itemRendererSkinName = skin
  else target.skinName = skin
  then?.()
}

/** A plain view with that skin. */
export function newUI(skin: string | SkinClass): UIComponent {
  const view = new UIComponent()
  setSkin(view, skin)
  return view
}
