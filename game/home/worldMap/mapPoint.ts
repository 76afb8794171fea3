/*
 * Decides what a tap on a place of the map does. enterPlace picks a way by the type of the row,
 * and for towns a second table picks by id. The way runs inside open, which awaits what it
 * returns, so that a rejected promise ends in errorHandler just as a throw does.
 */
import type { Image } from '../../../engine/ui/image'
import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import type { Component } from '../../../framework/ui/component'
import type { Label } from '../../../framework/ui/widgets/labels'
import { OpenModule } from '../../core/openers/openModule'
import { checkCondition } from '../../core/player/conditions'
import { getUserField } from '../../core/player/userField'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import type { MapTip } from '../../core/scenes/redTips'
import type { MapRow } from '../../shared/world/rows'
import { jumpTo } from '../../world/router/jumpTo'
import type { TweenRedPointView } from '../red/tweenRedPointView'
import '../red/tweenRedPointView'

/** A place on the map that can be tapped. */
export interface MapPoint extends Component {
  lbl_name: Label
  /** Regions alone. */
  lbl_level?: Label
  img_label?: Image
  img_cross: Image
  tip1: TweenRedPointView & MapTip['tip1']
}

export const GUILD = 2001
export const CITY = 2003
const suzhou = 2
/** Until this quest it is news that somebody found the way there. */
const firstSteps = 3

/** What a tap on each kind of place leads to. */
const ways: Record<MapRow['type'], (row: MapRow) => unknown> = {
  1: ({ id }) => {
    if (id === suzhou && getUserField('mainTask').id <= firstSteps)
      spotStat({ type: SpotStatEvent.clickMapGusu })
    put('btn_click', { name: `guide_btn_map_c|${id}` })
    return OpenModule.jumptoMap(id)
  },
  // Only the last digit counts: 1002 leads to 'group_in_2'.
  2: ({ id }) => jumpTo(`group_in_${id % 10}`),
  // The condition comes first, so a closed town neither opens nor reports a click. An id without
  // an entry in towns does nothing.
  3: (row) => checkCondition(row) && towns[row.id]?.(),
}

const towns: Record<number, () => void> = {
  [GUILD]: () => {
    spotStat({ type: SpotStatEvent.banghuiClick })
    put('btn_click', { name: 'guide_btn_guildEntrance' })
    OpenModule.openJinlan()
  },
  [CITY]: () => jumpTo('city'),
}

/**
 * The lookup happens inside the arrow function, so that even a synchronous throw falls within the
 * try of open.
 */
export const enterPlace = (row: MapRow): Promise<void> => open(() => ways[row.type](row))

/** Players hear why a way is closed. */
export async function open(way: () => unknown): Promise<void> {
  try {
    await way()
  } catch (error) {
    errorHandler(error)
  }
}
