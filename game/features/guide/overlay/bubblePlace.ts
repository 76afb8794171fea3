/*
 * Works out where a speech bubble stands for the control it speaks of, in the units of the view.
 * The first place comes from the target's column and the room above and below it. A correction
 * found by the control's name may then replace one or both coordinates, and the limits are applied
 * once more to the outcome.
 */
import { display } from '../../../../framework/runtime/display'
import { design } from '../../../core/util/design'
import type { Place } from './targetPlace'

/** `s` is how much lower than the design the screen is. */
type Correction = (at: { x: number; y: number }, s: number) => { x?: number; y?: number }

/**
 * The x given to a correction has already been kept within the view.
 */
const left: Correction = ({ x }) => ({ x: x - 100 })
const inside: Correction = () => ({ x: 200 })

/** Where the words would cover what they are about. */
const corrections: Record<string, Correction | undefined> = {
  guide_gem_hole_1: left,
  guide_gem_hole_4: left,
  guide_dailyBoss_list: (_at, s) => ({ x: 0, y: (design.height / 2) * s }),
  guide_wuxue_item1: ({ x }) => ({ x: x - 50 }),
  guide_btn_chouka: left,
  guide_btn_talent_1_add: inside,
  guide_btn_kezhan: () => ({ x: 0 }),
  guide_item_youli_index1: ({ y }) => ({ x: 200, y: y - 350 }),
  guide_btn_wb_time_1: left,
  guide_grp_exp_add: () => ({ x: 200, y: 300 }),
  guide_grp_exp_add_area: () => ({ x: 200, y: 400 }),
  guide_map_placeNode: ({ x, y }, s) => ({ x: x - 100, y: y + 200 * s }),
  guide_monster_drop_info: ({ x }) => ({ x: x - 200 }),
  guide_btn_talent_1: ({ y }) => ({ x: 0, y: y + 150 }),
  guide_slzt: ({ y }, s) => ({ x: 200, y: y + 200 * s }),
  guide_gwjldl: inside,
  guide_escort_list: inside,
  guide_list_hongyan: inside,
  guide_rect_cphy: inside,
  guide_rect_cplist: inside,
}

function columnOf(name: string, { x, width }: Place, bubble: number): number {
  // Centred on the target: x 350 and width 100 with a bubble of 560 give 350 - 230 = 120. Nearer
  // to the left edge the bubble starts at the target's right side instead.
  if (x >= 100) return x - (bubble - width) / 2
  if (name === 'guide_btn_wb_1') return x + width / 2 - 200
  return name === 'guide_group_position_list' ? x : x + width
}

/** The lower part of a bubble's own height is empty, so that it ends above what it is about. */
const emptyPart = 250
/**
 * Asked for on top of the bubble's full height: one of 530 goes above by choice only if the target
 * is at 830 or lower.
 */
const roomAbove = 300

export function placeBubble(
  name: string,
  target: Place,
  view: { width: number; scaleX: number },
  bubble: { width: number; height: number },
): { x: number; y: number } {
  const height = display.stageH / view.scaleX
  const s = height / design.height
  const within = (x: number) => Math.max(0, Math.min(x, view.width - bubble.width))
  const above = target.y - bubble.height + emptyPart
  const below = target.y + target.height
  const fitsAbove = target.y - bubble.height - roomAbove >= 0
  const fitsBelow = below + bubble.height - emptyPart <= height
  // Above is also taken where neither side has room. The limit holds the bubble over the bottom
  // edge: on a height of 1334, a target at 1250 gives 970, cut to 1334 - 530 = 804.
  const y = fitsAbove || !fitsBelow ? Math.min(above, height - bubble.height) : below
  const at = { x: within(columnOf(name, target, bubble.width)), y }
  // A coordinate that the correction leaves out keeps its computed value.
  const { x = at.x, y: row = at.y } = corrections[name]?.(at, s) ?? at
  return { x: within(x), y: Math.max(row, 250 * s) }
}
