import { show } from '../../core/util/display'
import { ItemGroup } from './itemGroup'
import type { ItemView, MarkName, Marks } from './propItemData'

/** One of the parts that few items need: the cell's own, or made by its main group as soon as it is wanted. */
export function markOf<Name extends MarkName>(
  view: ItemView,
  name: Name,
  isWanted = false,
): Marks[Name] | undefined {
  const own: Partial<Marks> = view
  const { grp_main: group } = view
  return own[name] ?? (group instanceof ItemGroup ? group.part(name, isWanted) : undefined)
}

/** Shows or hides such a part, and gives it when it is shown. */
export function mark<Name extends MarkName>(
  view: ItemView,
  name: Name,
  visible: unknown,
): Marks[Name] | undefined {
  const part = markOf(view, name, !!visible)
  show(part, visible)
  return visible ? part : undefined
}

const names: MarkName[] = [
  ...(['img_head', 'img_relationship', 'img_piece', 'img_activity_limit', 'icon_menpai', 'lbl_box'] as const),
  ...(['img_double', 'tip_guishu', 'img_guishu', 'tip5', 'tips4', 'img_tip_up', 'grp_jewel'] as const),
  ...(['img_get', 'img_new', 'choose', 'g_level'] as const),
]

export function hideMarks(view: ItemView): void {
  const { grp_main: group } = view
  for (const name of names) show(view[name], false)
  if (group instanceof ItemGroup) group.hideParts(names)
}
