/*
 * Shows the player what has just happened near him. showSceneNotice picks a handler by the
 * notice's type, and the handler opens a tooltip, a success line or a flying text, or puts the
 * notice on the event bus. Names and messages shown from here pass through escapeMarkup first,
 * because these views read markup.
 */
import { escapeMarkup } from '../../../engine/text/htmlTextParser'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { tooltip } from '../../../framework/ui/tooltip'
import { FightEvents } from '../../core/fight/fightEvents'
import { getBlock } from '../../core/net/getBlock'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { tellSuccess } from '../../ui/widgets/tellSuccess'

/** Something that happened around the player, told in passing. Names and words are other people's. */
interface SceneNotice {
  type: string
  name?: string
  mapId?: number
  msg?: string
}

const mapName = (id: number | undefined) => tr((id && getConfig('map_json', id)?.name) || '')

const notices: Record<string, (notice: SceneNotice) => void> = {
  escort({ name = '' }) {
    // Without an escort block or a cart this is 0, and the notice is dropped.
    const cart = getBlock('Escort.getInfo')?.i?.carId ?? 0
    if (cart <= 0) return
    const map = mapName(getConfig<{ mapid: number } | null>('escort_json', cart)?.mapid)
    tooltip(tr('main@escortAttacked', { map, name: escapeMarkup(name) }))
  },
  finishEscort: ({ mapId }) => tellSuccess('main@escortFinish', { map: mapName(mapId) }),
  box: ({ name = '' }) => tooltip(escapeMarkup(name) + tr('main@tzfTip3')),
  bossTalk: (notice) => put(FightEvents.fight_boss_talk, notice),
  tip: ({ msg = '' }) => tooltip(escapeMarkup(msg)),
  fly: ({ msg = '' }) => FlyPropItem.show({ colorText: escapeMarkup(msg) }),
}

export function showSceneNotice(notice: SceneNotice): void {
  // Unknown types are ignored. A plain lookup would also find inherited members, for a type such
  // as 'toString'.
  if (Object.hasOwn(notices, notice.type)) notices[notice.type]!(notice)
}
