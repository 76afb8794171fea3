import { Event } from '../../../engine/events/event'
import { tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { audio } from '../../../framework/audio/audio'
import { onCache, onChange } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setInterval, setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { getMonsterPower } from '../../core/scenes/monsterPower'
import { setSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { addDisposableListener } from '../../core/util/disposables'
import { setShownInLayout } from '../../core/view/layout'
import { setForeignText } from '../../core/view/richText'
import { isLvOut, type TrialBoss } from '../../models/bosses/trialBoss'
import type { SpecialAward } from '../../shared/tables'
import type { CommonRoleComp } from '../people/commonRoleComp'
import { UIOpen } from '../views/uiOpen'
import { setEnabled } from '../widgets/greyed'
import { setListData } from '../widgets/listData'
import { askOnce } from './askOnce'

/** Seconds between two looks at the boss are two; what ends is drawn anew a moment later. */
const POLL = 2000
const AFTER = 500

/** What one kind of bosses has of its own. */
export interface BossLook {
  skin: string
  /** The event or kind of trial, and who may come. */
  title: string
  levels?: string
  /** What the question mark explains. */
  tip: string
  ground: string
  awards: SpecialAward[]
  cell: new () => Item
  /** One challenge in so many milliseconds. */
  pause: number
  /** The blocks that tell how he is. */
  blocks: string[]
  /** The value that says that this box is open; the map behind it waits meanwhile. */
  flag?: string
}

/** By flag: a box that takes another one's place opens before that one closes. */
const latest = new Map<string, object>()

let wish = 0

/** Opens a box once it is known whom the player waits for. Only the last wish counts, should the answer come late. */
export async function openInfoBox<Box extends BossInfoBox<any>>(
  list: { getRevive(): Promise<unknown> },
  open: () => Box,
): Promise<Box | undefined> {
  const mine = ++wish
  if (!(await list.getRevive()) || mine !== wish) return undefined
  const box = open()
  UIOpen.openBox<BossInfoBox<any>>(box)
  return box
}

/** Whoever has left the map does not wait for anybody there any more. */
export const forgetWish = (): void => void wish++

/** Everything about one boss, and the way to him. The box asks how he is as long as it is open. */
export abstract class BossInfoBox<Boss extends TrialBoss = TrialBoss> extends UIComponent {
  declare rect: UIElement
  declare img_bg: Image
  declare img_type: Image
  declare lbl_type?: Label
  declare lbl_name: Label
  declare lbl_des: Label
  declare lbl_zhanli_1: Label
  declare lbl_playName: Label
  declare lbl_num: Label
  declare lbl_number: Label
  declare pro_hp: ProgressBar & { lbl_name: Label }
  declare cop_boss: CommonRoleComp
  declare grp_dead: UIElement
  declare img_icon: UIElement
  declare timeNode: UIElement
  declare img_time: UIElement
  declare lbl_time: Label
  declare list_1: List
  declare reborn_check: CheckBox
  declare btn_go: Button
  declare btn_help: Button
  declare tipBg: UIElement
  declare grp_tips: Label

  private clocks: Disposable[] = []
  private isShownDead: boolean | undefined
  private readonly look: BossLook
  private readonly poll = askOnce(() => this.ask())

  constructor(
    protected readonly boss: Boss,
    look: BossLook,
  ) {
    super()
    this.look = look
    this.skinName = look.skin
  }

  /** How the boss is now; what comes of it is drawn by itself. */
  protected abstract ask(): Promise<unknown>
  protected abstract challenge(): unknown
  /** What a fight costs, or how many are left. */
  protected abstract leftFights(): string

  override onReady(): void {
    const { boss, look } = this
    const { c: row } = boss
    if (look.flag) {
      latest.set(look.flag, this)
      setSessionValue(look.flag, 1)
    }
    this.lbl_name.text = look.title
    this.grp_tips.text = look.tip
    if (this.lbl_type) this.lbl_type.text = look.levels ?? ''
    this.img_type.source = 'img_main_fight_type_2_png'
    this.img_bg.source = look.ground
    this.lbl_des.text = tr(row.desc ?? '')
    this.lbl_zhanli_1.text = String(getMonsterPower(boss.bossId))
    this.pro_hp.lbl_name.text = `${tr(boss.name)}(${tr('main@lv', { lv: boss.monsterLv })})`
    this.pro_hp.maximum = 1000
    this.list_1.itemRenderer = look.cell
    setListData(this.list_1, look.awards)
    this.btn_go.throttle = look.pause
    this.tap(this.btn_go, () => this.challenge())
    this.tap(this.btn_help, () => this.showTip(true))
    this.tap(this.tipBg, () => this.showTip(false))
    this.tap(this.rect, () => UI.remove(this))
    this.showTip(false)
    this.bindReminder()
    for (const block of look.blocks)
      for (const hear of [onCache, onChange]) hear(block, this.refresh, this, this.disposeArr)
    setInterval(this.tick, this, POLL, this.disposeArr)
    this.refresh()
    this.tick()
  }

  override onExit(): void {
    const { flag } = this.look
    if (flag && latest.get(flag) === this) setSessionValue(flag, 0)
    this.clocks = dispose(this.clocks)
    audio.stopEffect()
    super.onExit()
  }

  protected showTip(isShown: boolean): void {
    this.tipBg.visible = isShown
  }

  /** Nobody waits for a boss whom he cannot fight. */
  protected bindReminder(): void {
    const { boss, reborn_check: check } = this
    setShownInLayout(check, getUserField('lv') >= boss.c.lv && !isLvOut(boss.c))
    check.selected = boss.isSign
    // While the connection is lost he may think better of it: what counts is how the mark stands when the server has heard.
    const tell = singly(async () => {
      while (check.selected !== boss.isSign) {
        const wish = check.selected
        const isTold = await boss.changeRevive(wish ? 1 : 0)
        if (!isTold && check.selected === wish) check.selected = boss.isSign
      }
    })
    this.disposeArr.push(addDisposableListener(check, Event.CHANGE, () => tell()))
  }

  private tick(): void {
    if (this.grp_dead.visible) tween(this.img_time).to({ rotation: 180 }, 300).set({ rotation: 0 })
    // His return is known to the second.
    if (!this.boss.isDie) this.poll()
  }

  protected refresh(): void {
    if (!this.isEnter) return
    this.clocks = dispose(this.clocks)
    this.showCounts()
    this.showWay()
    this.showBoss()
  }

  protected showCounts(): void {
    this.lbl_num.text = this.leftFights()
    this.showFighters()
    setForeignText(this.lbl_playName, this.boss.kill || tr('main@none'))
  }

  protected showFighters(): void {
    this.lbl_number.text = String(this.boss.onNum)
  }

  private showWay(): void {
    const { boss, btn_go: button } = this
    const isCooling = boss.cding()
    setEnabled(button, !isCooling)
    if (isCooling) this.countDown(button, boss.cd)
    else button.label = tr(boss.isDie ? 'main@gotoFight1' : 'main@gotoFight')
  }

  private showBoss(): void {
    const { boss, isShownDead } = this
    const { isDie } = boss
    this.grp_dead.visible = isDie
    if (isDie && boss.nextTime) this.countDown(this.lbl_time, boss.nextTime, () => this.bringBack())
    if (isDie !== isShownDead) this.cop_boss.setRoleData({ icon: boss.monsterIcon, disable: isDie })
    this.isShownDead = isDie
    this.pro_hp.value = 1000 * boss.hpPercent
  }

  /** He is whole again before the server has said so. */
  private bringBack(): void {
    this.boss.dataChange({ hp: 100, maxHp: undefined })
  }

  private countDown(component: Label | Button, endTime: number, atEnd?: () => void): void {
    const complete = () => {
      atEnd?.()
      setTimeout(this.refresh, this, AFTER, this.clocks)
    }
    this.clocks.push(new Countdown({ component, endTime, complete }))
  }
}
