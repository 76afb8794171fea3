/*
 * Opens the panel of martial arts at different levels and screen heights, then its tabs and boxes.
 * The screens go through openArts, which grows a named player, gives him a common set of items and
 * taps parts in order; the book is reached by a tap at a fixed point instead of a part's name.
 */
import type { Page } from 'playwright'
import { tap } from '../login'
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/**
 * Pairs of item and count, in the bag of whoever openArts opens the panel for.
 */
const things: [itemId: number, num: number][] = [
  [1510402, 1],
  [1510403, 1],
  [514, 5],
  [166, 12],
  [923, 4],
]

/** The panel of martial arts, of somebody with what is usual at a level; `taps` lead on from it. */
const openArts =
  (name: string, level: number, change: object = {}, ...taps: string[]) =>
  async (page: Page): Promise<void> => {
    // `change` is spread last, so an `items` in it would replace the common list and not add to
    // it. The `sect` used below brings only `set`, and the items stay.
    await openGrown(name, 'openWuxue', level, [], { items: things, ...change })(page)
    for (const part of taps) await tapPart(page, part, 2500)
  }

const sect = { set: { group: 3, pos: 3 } }

/**
 * The four levels give `arts-1` to `arts-100`, each with a player of its own, such as `linchong30`
 * for level 30.
 */
export const screens: Screen[] = [
  ...[1, 10, 30, 100].map((lv) => ({
    name: `arts-${lv}`,
    shows: 'NewWuxuePanel',
    steps: openArts(`linchong${lv}`, lv),
  })),
  { name: 'arts-tall', shows: 'NewWuxuePanel', steps: openArts('luzhishen', 60, sect), size: [750, 1624] },
  { name: 'arts-low', shows: 'NewWuxuePanel', steps: openArts('wusong', 60, sect), size: [750, 1000] },
  {
    name: 'arts-book',
    shows: 'WuxueBookDetailBox',
    steps: async (page) => {
      await openArts('dongping', 30, sect)(page)
      // The figure and what stands around it keep to the middle.
      await tap(page, 570, 270, 2500)
    },
  },
  {
    name: 'arts-mastery',
    shows: 'WuxueMasterPreviewBox',
    steps: openArts('zhangqing', 30, sect, 'grp_preview'),
  },
  { name: 'arts-meridians', shows: 'NewWuxuePanel', steps: openArts('yangzhi', 60, sect, 'rbtn_1') },
  { name: 'arts-ultimates', shows: 'NewWuxuePanel', steps: openArts('xuning', 60, sect, 'rbtn_3') },
  {
    name: 'arts-ultimate',
    shows: 'JuexueLevelUpView',
    steps: openArts('suochao', 60, sect, 'rbtn_3', 'btn_level_up_atk'),
  },
  { name: 'arts-manuals', shows: 'NewWuxuePanel', steps: openArts('daizong', 60, sect, 'rbtn_4') },
]
