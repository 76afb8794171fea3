/*
 * Shows what gained levels bring: the merged rewards, the old and new level, and the attributes of
 * both in two lists. `onReady` takes the two levels, gets its rows from `levelAwards` and
 * `attributeRows`, and hands them to the lists through `fill`. A tap closes the box unless it
 * lands on a reward.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { Image } from '../../../engine/ui/image'
import type { ItemRendererClass } from '../../../engine/ui/lists/itemRenderer'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { BitmapLabel } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { PropertyRowData } from '../../core/attributes/propertyRows'
import { playSound } from '../../core/audio/sounds'
import { levelUpPort, showLevelUp } from '../../core/flow/levelUps'
import { mergeRewards } from '../../core/items/rewards'
import { getLevelRow } from '../../core/player/levelRow'
import { getPositionBonus } from '../../core/player/sectPosition'
import { getUserField } from '../../core/player/userField'
import { CREAM, GREEN } from '../../core/view/colours'
import { reachEdges } from '../../core/view/layout'
import { safeMultiply } from '../../shared/decimalMath'
import type { AwardRow } from '../../shared/tables'
import { PropertyRowItem } from '../items/propertyRowItem'
import { PropItem } from '../items/propItem'
import type { CommonRoleComp } from '../people/commonRoleComp'
import { setListData } from '../widgets/listData'
import { addMovieTo } from '../widgets/movies'

/**
 * The order here is the order of the rows in both lists. `as const` keeps the literal names, so
 * they can serve as keys of a level row.
 */
const attributes = ['atk', 'def', 'hp'] as const
const colours = { before: CREAM, after: GREEN }

/** What the levels after `before` up to `after` give together, by item. */
export function levelAwards(before: number, after: number): AwardRow[] {
  // The keys of the table are strings and are compared as numbers; as text, '9' would come after
  // '10'. The old level is left out and the new one counted: from 10 to 13, the rewards of 11, 12
  // and 13 are merged. A missing table gives no rewards.
  const rows = Object.entries(getConfig('level_json') ?? {})
  const gained = rows.filter(([level]) => Number(level) > before && Number(level) <= after)
  return mergeRewards(gained.map(([, { awards }]) => awards ?? []))
}

/** Tells of levels gained: their rewards and how much stronger they make. */
export class LevelUpPanel extends UIComponent {
  /** Puts the box behind those that are already to be shown. */
  static readonly show = showLevelUp

  declare img_land: Image
  declare role: CommonRoleComp
  declare img_title: Image
  declare list: List
  declare list_last: List
  declare list_next: List
  declare lbl_previous_1: BitmapLabel
  declare lbl_now_1: BitmapLabel

  constructor() {
    super()
    this.skinName = 'PanelLevelUpJingjieSkin'
  }

  override onReady(before: number, after: number): void {
    levelUpPort.endPointing()
    reachEdges(this.img_land)
    this.setState('state_1')
    this.role.setRoleData(getUserField())
    this.img_title.source = 'tip_level_up_png'
    fill(this.list, PropItem, levelAwards(before, after))
    this.lbl_previous_1.text = String(before)
    this.lbl_now_1.text = String(after)
    // Both lists use the position bonus as it is now, so the difference between them comes from
    // the levels alone.
    fill(this.list_last, PropertyRowItem, attributeRows(before, colours.before))
    fill(this.list_next, PropertyRowItem, attributeRows(after, colours.after))
    this.addEventListener(TouchEvent.TAP, this.onTap, this)
    playSound('normal_lvup_mp3')
    const movie = addMovieTo('effect_common_ske_json', this, true)
    movie.x = 375
    movie.y = 330
    movie.play('1', 1)
  }

  /** Only a reward has something else to tell. */
  private onTap({ target }: TouchEvent): void {
    // The list itself is excluded, so a tap that hits it between the rewards still closes the box.
    const isReward = target !== this.list && this.list.contains(target as DisplayObject)
    if (!isReward) this.removeMe()
  }

  removeMe(): void {
    UI.remove(this)
  }
}

function fill(list: List, renderer: ItemRendererClass, rows: object[]): void {
  // The renderer is set first, so that the rows given next are drawn with it.
  list.itemRenderer = renderer
  setListData(list, rows)
}

/**
 * The value from the table is multiplied by the bonus of the player's position and rounded down:
 * 105 with a bonus of 1.1 gives 115.5 and shows as 115.
 */
function attributeRows(level: number, textColor: number): PropertyRowData[] {
  const row = getLevelRow('level_json', level)
  return attributes.map((key) => ({
    key,
    num: Math.floor(safeMultiply(row[key], getPositionBonus(key))),
    opts: { textColor },
  }))
}
