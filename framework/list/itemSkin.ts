/*
 * Turns what a list was given as item skin into a `Skin` instance: a class is constructed, a
 * string is trimmed and looked up in the registry, and an instance is returned itself, not copied.
 */
import { Skin, type SkinClass, skinRegistry } from '../../engine/ui/skin'

export type ItemSkin = string | SkinClass | Skin

/** A skin for one item: made from its class or name, or as it is. */
export function makeItemSkin(
  skin: ItemSkin | null | undefined,
  missing?: (name: string) => void,
): Skin | null {
  if (!skin) return null
  if (skin instanceof Skin) return skin
  if (typeof skin === 'function') return new skin()
  const name = skin.trim()
  if (name.startsWith('<')) {
    console.error('Skin markup is read by the resource build only: give the name of the built skin', name)
    return null
  }
  const Found = skinRegistry.findSkin(name)
  if (Found) return new Found()
  // Reached only for a name the registry does not know; markup and an absent skin give null
  // without this call.
  missing?.(name)
  return null
}

export function nameOfSkin(skin: Skin): string {
  const { skinName, name } = skin.constructor as SkinClass
  return skinName || name
}
