/*
 * Runs the bath panel, where two lines of training are shown, paid for and celebrated. Opening
 * wires the buttons, draws the numbers, starts the resting movie and asks the server for gains.
 * Changes to the experience, the rows reached or the bag lead to refresh, which reads everything
 * anew, so train sends its request and plays movies but writes no numbers. The role's movie goes
 * from rest to celebrate and back, with isLevelUp set in between.
 */
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { PropertySet } from '../../core/attributes/propertySet'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { getPositionRow } from '../../core/player/sectPosition'
import { getUserField } from '../../core/player/userField'
import { disposeNull } from '../../core/view/delays'
import { setStatusColor } from '../../core/view/format'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { PropertyRowItem } from '../../ui/items/propertyRowItem'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { addMovieTo } from '../../ui/widgets/movies'
import { playMovie } from '../../ui/widgets/playMovie'
import { tapTip } from '../../ui/widgets/powerTip'
import { shake } from '../../ui/widgets/shake'
import { bathRow, fullExp } from './bath'
import { TeachExpBox } from './teachExpBox'

type Type = 1 | 2

/** Inner force and the body: what each strengthens, and its words. */
const lines = [
  { type: 1, end: 'pvpHurt', keys: ['atk', 'pvpHurt'], level: 'teach@lvNameHurt', light: 'red' },
  { type: 2, end: 'pvpHarmless', keys: ['hp', 'pvpHarmless'], level: 'teach@lvNameHarmless', light: 'blue' },
] as const

const shakes = 20

/**
 * The skin parts of one line, gathered so that both lines can go through the same code.
 */
interface LineParts {
  level: Label
  top: Image
  cost: Group
  costLabel: Label
  rows: List
  button: BadgeButton
}

/** The medicinal bath, which hardens players against each other. */
export class TeachMainPanel extends UIComponent {
  declare pro: ProgressBar
  declare lbl_num: Label
  declare btn_zhanli: Button
  declare g_tip: Group
  declare lbl_zhanli: Label
  declare lbl_per_atk: Label
  declare lbl_per_def: Label
  declare lbl_per_hp: Label
  declare lbl_zhanli_per: Label
  declare ani_role: DisplayContainer
  declare ani_light: DisplayContainer
  declare ani_stone: DisplayContainer
  declare ani_red: DisplayContainer
  declare ani_blue: DisplayContainer
  declare g_move: Group
  /**
   * Made by the first rest, used again for each movement and disposed of on exit.
   */
  private role: MoviePlayer | null = null
  private isLevelUp = false
  /**
   * Kept so that the next shake or the exit can stop the one that runs.
   */
  private shaking: Disposable | null = null

  static show(): TeachMainPanel {
    return UIOpen.openBox(new TeachMainPanel())
  }

  constructor() {
    super()
    this.skinName = 'FullTeachMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    for (const { type, end } of lines) {
      const { rows, button } = this.partsOf(end)
      rows.itemRenderer = PropertyRowItem
      this.tap(button, () => this.train(type))
    }
    for (const event of ['user_teachExp_change', 'user_teachDict_change']) this.on(event, this.refresh, this)
    cache.onChange('Bag.getList', this.refresh, this, this.disposeArr)
    this.disposeArr.push(tapTip(this, this.btn_zhanli, this.g_tip))
    this.pro.maximum = fullExp
    this.refresh()
    this.rest()
    void this.askForGains()
  }

  override onExit(): void {
    this.role?.dispose()
    this.role = null
    this.shaking = disposeNull(this.shaking)
    releaseFeatureRes('teach', [], ['teach_1', 'teach_2'])
  }

  private async askForGains(): Promise<void> {
    const reply = await paidRequest('gp.xl')
    // The panel may have been closed while the request was out, so isEnter is tested after the
    // wait. An addVal of 0 opens nothing.
    if (this.isEnter && isReply(reply) && reply.addVal) TeachExpBox.show(reply.addVal)
  }

  private partsOf(end: string): LineParts {
    // Puts names together, such as btn_teach_pvpHurt. The cast hides them from the type checker,
    // so a part renamed in the skin is noticed only when it is used.
    const part = (name: string) => this[`${name}_${end}` as keyof this] as any
    return {
      level: part('lbl_lv'),
      top: part('icon_max'),
      cost: part('g_cost'),
      costLabel: part('lbl_num'),
      rows: part('list_shuxing'),
      button: part('btn_teach'),
    }
  }

  private refresh(): void {
    const bonus = getPositionRow()
    const total = PropertySet.create()
    this.pro.value = getUserField('teachExp')
    for (const { type, end, keys, level } of lines) {
      const row = bathRow(type)
      // A line without a row is left out of the total, and its parts keep what they showed.
      if (!row) continue
      const parts = this.partsOf(end)
      const has = PropModel.getNum(row.costPropId)
      // A line is at its top when the id after the present one has no row: at 2100 it looks for
      // 2101. The cost and the button then give way to the top mark.
      const isTop = !bathRow(type, 1)
      this.lbl_num.text = `x${has}`
      parts.level.text = tr(level, { v: row.lv })
      parts.top.visible = isTop
      parts.button.visible = parts.cost.visible = !isTop
      // This set holds one line's attributes for its own list, while total gathers both lines for
      // the power figures. It is read out before it is handed back by recyle.
      const own = PropertySet.create()
      own.setProperty(row, 1, false, bonus)
      setListData(parts.rows, own.getPropertys(undefined, keys))
      PropertySet.recyle(own)
      total.setProperty(row, 1, false, bonus)
      // With 4 in the bag and a cost of 1 this reads 4/1. Holding exactly the cost is enough, both
      // for the colour and for the button's tip.
      parts.costLabel.text = `${has}/${row.cost}`
      setStatusColor(parts.costLabel, has >= row.cost, true)
      parts.button.tip.visible = has >= row.cost
    }
    this.btn_zhanli.label = String(total.power)
    this.lbl_zhanli.text = String(total.getBasePropertyPower())
    this.lbl_per_atk.text = `${bonus.atkPer}%`
    this.lbl_per_def.text = `${bonus.defPer}%`
    this.lbl_per_hp.text = `${bonus.hpPer}%`
    this.lbl_zhanli_per.text = String(total.getMasterPropertyPower())
    PropertySet.recyle(total)
  }

  /**
   * Nothing is sent if the line has no row or the bag lacks the cost. After the wait it goes on
   * only with a proper reply and a panel that is still open.
   */
  private async train(type: Type): Promise<void> {
    const row = bathRow(type)
    if (!row || !PropModel.hasEnough(row.costPropId, row.cost, true)) return
    if (!isReply(await paidRequest('gp.xk', { type: row.type })) || !this.isEnter) return
    this.celebrate(type)
    // Works only while lines stays sorted by type without gaps: type 1 is at index 0 and type 2 at
    // index 1.
    const { light } = lines[type - 1]
    const parent = light === 'red' ? this.ani_red : this.ani_blue
    // The light plays for each success, even when celebrate returned at once because the role was
    // still busy with the last one.
    playMovie({
      movie: `teach_light_${light}_ske_json`,
      parent,
      pool: false,
      onceAutoDispose: true,
      context: this,
    })
  }

  // What the player sees of it

  private rest(): void {
    // Reached on opening and again 50 ms after a level-up movie. Clearing the flag lets the next
    // success move the role, and atLast is set back because celebrate turned it on.
    this.isLevelUp = false
    this.role ??= addMovieTo('teach_act_ske_json', this.ani_role)
    this.role.atLast = false
    this.role.play('1')
  }

  private celebrate(type: Type): void {
    const { role } = this
    if (this.isLevelUp || !role) return
    this.isLevelUp = true
    role.atLast = true
    // The timer is tied to disposeArr, because a rest after the exit would find role null and add
    // a new movie.
    role.once(MovieEvent.COMPLETE, () => setTimeout(this.rest, this, 50, this.disposeArr))
    role.play('2', 1)
    void this.delayFun(() => {
      const options = { pool: false, onceAutoDispose: true, context: this }
      playMovie({ movie: `teach_state_level_up_${type}_ske_json`, parent: this.ani_light, ...options })
      playMovie({ movie: 'teach_stone_ske_json', parent: this.ani_stone, ...options })
      // Stops the earlier shake before its handle is overwritten; otherwise nothing could stop it
      // on exit.
      this.shaking?.dispose()
      this.shaking = shake([this.g_move], shakes)
    }, 150)
  }
}
