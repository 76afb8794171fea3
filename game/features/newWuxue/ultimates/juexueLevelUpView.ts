/*
 * Sets an ultimate's present figures beside those of the next level and lets the player take the
 * step. onReady fixes the kind, and refresh then reads the level once and passes it to showNext
 * and showPrice, so both columns and the button agree. A tap runs rise, which checks the material,
 * sends the request, plays a movie and leaves the rest to tell. That opens the result box and
 * either closes this view at the top level or refreshes it. isLvUp stays behind for whoever opened
 * the view and reads it after closing.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { BROWN, DEEP_GREEN } from '../../../core/view/colours'
import { setPaperColor, setStatusColor } from '../../../core/view/format'
import type { UltimateKind } from '../../../models/newWuxue/jueXueRules'
import { TokenItemModel } from '../../../models/token/tokenItemModel'
import { PropId } from '../../../shared/propIds'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setEnabled } from '../../../ui/widgets/greyed'
import { playMovie } from '../../../ui/widgets/playMovie'
import { WuxueService } from '../wuxueService'
import { JuexueLevelUpBox } from './juexueLevelUpBox'
import { showUltimate } from './ultimateMovies'
import { gradeOf, infoOf, isTaught, levelOf, levelText, priceOf, speedText, TOP_LEVEL } from './ultimateTexts'

const betterColour = DEEP_GREEN
const plainColour = BROWN
const rows = [1, 2, 3, 4]
/**
 * Stands where there is no figure: in the present column before learning, and in the next one past
 * the top.
 */
const unknown = '— —'
/** The movie has risen by then. */
const toldAfterMs = 800

/** An ultimate now and after the next step. */
export class JuexueLevelUpView extends UIComponent {
  declare img_bg: Image
  declare lbl_title: Label
  declare ani: Group
  declare lbl_name: Label
  declare lbl_name_now: Label
  declare lbl_level_now: Label
  declare lbl_type_1: Label
  declare lbl_name_next: Label
  declare lbl_level_next: Label
  declare lbl_type_2: Label
  declare g_atk: DisplayObject
  declare g_cost: DisplayObject
  declare item_juexue: Image
  declare lbl_cost: Label
  declare btn_level_up: Button

  /** A step was asked for. */
  isLvUp = false
  private kind: UltimateKind = 'atk'

  constructor() {
    super()
    this.skinName = 'PanelJuexueLevelUpViewSkin'
  }

  override onReady(kind: UltimateKind): void {
    this.kind = kind
    const strikes = kind === 'atk'
    this.img_bg.source = `bg_juexue_panel_${kind}_png`
    this.g_atk.visible = strikes
    this.lbl_title.text = tr(strikes ? 'wuxue@lvuptitle1' : 'wuxue@lvuptitle2')
    // Both columns carry the same caption, since they compare the same figure.
    this.lbl_type_1.text = this.lbl_type_2.text = tr(strikes ? 'wuxue@atkSpeed' : 'wuxue@hurtReduce')
    showUltimate(kind, this.ani, this)
    this.tap(this.btn_level_up, this.rise)
    this.refresh()
  }

  private refresh(): void {
    const { kind } = this
    const level = levelOf(kind)
    const now = infoOf(kind, level)
    this.lbl_name.text = now.name
    showHeading(this.lbl_name_now, this.lbl_level_now, now.name, level)
    // Level 0 is not learnt yet and has no figures, so its rows all show the dash.
    const known = level ? figuresOf(kind, level) : []
    for (const [at, row] of rows.entries()) {
      const label: Label = this.getView(`lbl_now_${row}`)
      // A shield has three entries, so its fourth row falls back to the dash. Its second is an
      // empty text, which ?? keeps, and that row stays blank.
      label.text = known[at]?.text ?? unknown
      label.textColor = plainColour
    }
    this.showNext(level + 1, known)
    this.showPrice(level)
  }

  private showNext(level: number, known: Figure[]): void {
    const isOver = level > TOP_LEVEL
    // At the top, level is TOP_LEVEL + 1. The limit keeps the lookup on the last level, so the
    // name stays.
    const { name } = infoOf(this.kind, Math.min(TOP_LEVEL, level))
    showHeading(this.lbl_name_next, this.lbl_level_next, name, level)
    // Comes after showHeading, which has just written a level text for a level past the top.
    if (isOver) this.lbl_level_next.text = `(${tr('main@maxLv')})`
    const next = isOver ? [] : figuresOf(this.kind, level)
    for (const [at, row] of rows.entries()) {
      const label: Label = this.getView(`lbl_next_${row}`)
      const { value = 0, text = unknown } = next[at] ?? {}
      label.text = text
      // Green needs a higher value or no present one. A hurt going from 120 to 135 turns green,
      // times staying at 3 remain brown, and the step from level 0 turns all existing figures
      // green.
      const isBetter = next[at] && (!known[at] || value > known[at].value)
      label.textColor = isBetter ? betterColour : plainColour
    }
  }

  private showPrice(level: number): void {
    const { cost, has } = priceOf(this.kind)
    // Only the teaching decides whether the button works. Missing material shows in the colour of
    // the price and is caught on the tap in rise.
    const canRise = isTaught(level)
    this.g_cost.visible = cost > 0
    this.item_juexue.source = getItemIcon(PropId.juexueLvUp)
    this.lbl_cost.text = `${has}/${cost}`
    setStatusColor(this.lbl_cost, has >= cost, true)
    setEnabled(this.btn_level_up, canRise)
    if (canRise) this.btn_level_up.label = level ? 'wuxue@btnTip2' : 'wuxue@btnTip3'
    else this.btn_level_up.label = 'wuxue@btnTip6'
  }

  private readonly rise = singly(async () => {
    const { kind } = this
    // The price is read again at the tap, so it belongs to the level held now and not to the one
    // first shown.
    if (!PropModel.hasEnough(PropId.juexueLvUp, priceOf(kind).cost, true)) return
    // Set before the request and not taken back, so the opener redraws its page even when the
    // answer fails or the view is closed early.
    this.isLvUp = true
    const reply = await singleton(WuxueService).juexueLvUp(kind)
    // Ends here without an answer, or when the view was left during the request and has no place
    // for the movie.
    if (!reply || !this.isEnter) return
    const place = { parent: this.ani, y: 150, scale: 0.8 }
    playMovie({ movie: 'weapon_upgrade_3_ske_json', ...place, onceAutoDispose: true, context: this })
    await this.delayFun(() => this.tell(), toldAfterMs)
  })

  private tell(): void {
    // Reads the stored level again instead of adding one to the old, so the box tells what was
    // really reached.
    const level = levelOf(this.kind)
    UIOpen.openBox(new JuexueLevelUpBox(), level, this.kind)
    if (level >= TOP_LEVEL) UI.remove(this)
    else this.refresh()
  }
}

interface Figure {
  value: number
  text: string
}

/** Row by row; a shield has neither speed nor blows. */
function figuresOf(kind: UltimateKind, level: number): Figure[] {
  const info = infoOf(kind, level)
  // A field missing from the configuration counts as 0, which keeps the values comparable as
  // numbers.
  const { rate = 0, hurt = 0, reduce = 0, times = 0, duration = 0 } = info.conf
  // The token's seconds are added at every level, so the token alone never makes the next duration
  // look better. A duration of 5 with a token of 2 reads as 7.
  const seconds = duration + (TokenItemModel.getUseToken()?.c?.duration ?? 0)
  const lasting = { value: seconds, text: tr('wuxue@sec', { v: seconds }) }
  // The empty second entry holds its row, so the duration stands in the third row for both kinds.
  if (kind === 'def') return [{ value: reduce, text: `${reduce}%` }, { value: 0, text: '' }, lasting]
  return [
    { value: rate, text: speedText(info) },
    { value: hurt, text: `${hurt}%` },
    lasting,
    { value: times, text: tr('wuxue@times', { v: times }) },
  ]
}

function showHeading(name: Label, grade: Label, text: string, level: number): void {
  name.text = text
  grade.text = levelText(level)
  for (const label of [name, grade]) setPaperColor(label, gradeOf(level))
}
