import { TouchEvent } from '../../../engine/display/touch'
import type { Event } from '../../../engine/events/event'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../core/activity/activityManager'
import { getUserField } from '../../core/player/userField'
import { addDisposableListener } from '../../core/util/disposables'
import { setShownInLayout } from '../../core/view/layout'
import { getServerListText } from './serverListText'

/** What the skin of an event between servers has for it. */
export interface ServerLine {
  g_server: UIElement
  lbl_server: Label
  /** A question mark, where not all of them fit into the line. */
  btn_server: UIElement
  grp_tips_server: UIElement
  lbl_server_des: Label
}

/** Whose players meet in the round of an event that there is. */
export const serversOf = (activity: string): number[] =>
  ActivityManager.getActivity(activity)?.servers ?? [getUserField('sId')]

/**
 * The servers that meet in an event, in one line. A tap on the question mark names all of them, any other tap on the view
 * hides that.
 */
export function showServerLine(view: UIComponent, servers: readonly number[], parts: ServerLine): void {
  const { g_server, lbl_server, btn_server, grp_tips_server: tip, lbl_server_des } = parts
  const { str, isAll } = getServerListText(servers)
  setShownInLayout(g_server, true)
  lbl_server.text = str
  lbl_server_des.text = getServerListText(servers, 2).str
  setShownInLayout(btn_server, !isAll)
  tip.visible = false
  const toggle = ({ target }: Event) => {
    tip.visible = !tip.visible && isWithin(target as UIElement, btn_server)
  }
  view.disposeArr.push(addDisposableListener(view, TouchEvent.TAP, toggle))
}

function isWithin(part: UIElement | null, whole: UIElement): boolean {
  for (let each = part; each; each = each.parent as UIElement | null) if (each === whole) return true
  return false
}
