import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Point } from '../../../engine/display/geometry'
import { resources } from '../../../engine/resource/resourceManager'
import { callLater } from '../../../engine/time/frame'
import { tween } from '../../../engine/time/tween'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { HorizontalLayout, VerticalLayout } from '../../../engine/ui/layouts/linearLayout'
import { display } from '../../../framework/runtime/display'
import { BitmapLabel } from '../../../framework/ui/widgets/labels'
import { reparentKeepPosition } from '../../core/util/display'
import { callLaterTwice } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { damageFigure, type FigureLog, isCombo, isHpRecover } from './damageFigure'

interface DamageParams {
  /** Where the fighter stands, in the parent. */
  x: number
  y: number
  data: FigureLog
  /** Which hit of a double blow, or which row of a column. */
  idx?: number
  /** Milliseconds. */
  wait?: number
  myAtk?: boolean
}

/** What numbers are made of. The first blow of a fight would be told too late, or beyond the screen's edge. */
const PARTS = [
  'damage_white_fnt',
  'damage_yellow_fnt',
  'damage_green_fnt',
  'icon_fight_crit_png',
  'icon_fight_miss_png',
]

const rise = 80
const beside = 60
/** How far beyond its size a number grows as it appears. */
const PEAK = 1.3

const point = new Point()

/** Beside the outer column a long number stands further in, with its last sign on the screen. */
function keepOnScreen(figure: Group, size: number): void {
  const { parent, x, width } = figure
  if (!parent) return
  const half = (width * size) / 2
  const centre = parent.toGlobal(x, 0, point).x
  const edge = parent.toGlobal(x + half, 0, point).x
  const over = edge - display.stageW
  if (over > 0) figure.x -= (over * half) / (edge - centre)
}

/** What a blow took or gave rises over a fighter. */
export class DamageNumber extends Group {
  private static readonly free: DamageNumber[] = []
  /** Where all numbers show, however their fighters are layered. */
  static contianer: DisplayContainer | null = null
  static readonly isHpRecover = ({ data }: DamageParams): boolean => isHpRecover(data)
  static readonly isCombo = ({ data }: DamageParams): boolean => isCombo(data)

  private readonly icon = new Image()
  private readonly label = new BitmapLabel()
  private size = 1
  private wait = 0
  private isRow = false

  /** Before the first of them. */
  static prepare(): void {
    for (const part of PARTS) resources.load(part).catch(console.warn)
  }

  static show(params: DamageParams, parent: DisplayContainer | null | undefined): void {
    if (!parent) return
    const isColumn = isCombo(params.data) && !isHpRecover(params.data)
    const figure = isColumn ? DamageComboGroup.getOne() : DamageNumber.getOne()
    figure.init(params)
    reparentKeepPosition(figure, DamageNumber.contianer ?? parent, parent)
  }

  static getOne(): DamageNumber {
    return DamageNumber.free.pop() ?? new DamageNumber()
  }

  static pushOne(figure?: DamageNumber | null): void {
    if (figure) DamageNumber.free.push(figure)
  }

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
    this.layout = Object.assign(new HorizontalLayout(), { gap: 5 })
    this.addChild(this.label)
  }

  init(params: DamageParams): void {
    const { icon, font, text, scale } = damageFigure(params.data, params.idx)
    this.isRow = isCombo(params.data) && !isHpRecover(params.data)
    this.wait = params.wait ?? 0
    this.size = scale
    this.alpha = 1
    this.label.text = ''
    // Few have one, and dozens fly at a time.
    if (icon) this.addChildAt(this.icon, 0).source = icon
    else this.removeChild(this.icon)
    if (font) this.label.font = font
    if (text) this.label.text = text
    setShownInLayout(this.label, !!text)
    this.scaleX = this.scaleY = scale
    if (!this.isRow) {
      this.x = params.x + beside
      this.y = params.y
    }
    // Its size is known then.
    callLater(() => {
      this.anchorOffsetX = this.width / 2
      this.anchorOffsetY = this.height / 2
      this.start()
    })
  }

  start(): void {
    const peak = PEAK * this.size
    if (!this.isRow) keepOnScreen(this, peak)
    const appear = tween(this)
    // Each change of what shows has the whole layer put together anew.
    this.visible = !this.wait
    if (this.wait)
      appear.wait(this.wait).call(() => {
        this.visible = true
      })
    if (this.isRow) {
      this.scaleX = this.scaleY = peak
      appear.wait(500).to({ alpha: 0 }, 100)
      return
    }
    appear
      .to({ scaleX: peak, scaleY: peak }, 100)
      .to({ y: this.y - rise }, 500)
      .call(() => {
        this.parent?.removeChild(this)
        DamageNumber.pushOne(this)
      })
  }
}

/** The rows of one blow, one after the other. */
class DamageComboGroup extends Group {
  private static readonly free: DamageComboGroup[] = []
  /** Longer columns are rare. */
  private static readonly keptRows = 4
  private rows: DamageNumber[] = []

  static getOne(): DamageComboGroup {
    return DamageComboGroup.free.pop() ?? new DamageComboGroup()
  }

  static pushOne(column?: DamageComboGroup | null): void {
    if (column) DamageComboGroup.free.push(column)
  }

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
    this.layout = Object.assign(new VerticalLayout(), { gap: -90 })
  }

  init(params: DamageParams): void {
    this.x = params.x + beside
    this.y = params.y - 50
    this.rows = (params.data.cht ?? []).map((_, idx) => {
      const row = DamageNumber.getOne()
      row.init({ ...params, idx, wait: 60 * idx })
      return this.addChild(row)
    })
    callLaterTwice(() => {
      this.anchorOffsetX = this.width / 2
      this.anchorOffsetY = this.height / 2
      this.start()
    })
  }

  start(): void {
    keepOnScreen(this, PEAK)
    tween(this)
      .to({ y: this.y - rise }, 1000)
      .call(() => {
        this.removeChildren()
        this.parent?.removeChild(this)
        this.rows.slice(0, DamageComboGroup.keptRows).forEach(DamageNumber.pushOne)
        this.rows = []
        DamageComboGroup.pushOne(this)
      })
  }
}
