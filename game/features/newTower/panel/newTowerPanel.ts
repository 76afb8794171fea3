/*
 * Shows one storey as a scrolling column of heads and follows the player's progress. show() loads
 * the progress and the floor table first, because onReady reads both through TowerModel. After a
 * fight or a daily claim the heads are refreshed, and the view moves to the next floor or, if that
 * lies in another storey, a change box opens and the column is filled anew. Scrolling decides
 * which heads are drawn and when they step forward. `hasFought` decides whether closing just
 * removes the panel or leads to the city.
 */
import { PropertyEvent } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { partOf } from '../../../../engine/ui/partOf'
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache } from '../../../../framework/data/cache'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { checkRes } from '../../../core/activity/activityConfigs'
import { expiringCachedRequest } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { showFunGuideOnce } from '../../../core/player/guides'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { dayEnd } from '../../../core/time/gameDay'
import { design } from '../../../core/util/design'
import { addDisposableListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { FightType } from '../../../shared/fight'
import { FunKey } from '../../../shared/funKey'
import { stageOf } from '../../../shared/tower'
import { withLoading } from '../../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { jumpTo } from '../../../world/router/jumpTo'
import { NewTowerDailyClearPanel } from '../daily/newTowerDailyClearPanel'
import { floorsOf, LAST_STOREY, storeyName, TowerModel } from '../towerModel'
import { TowerFloorChangeBox } from './towerFloorChangeBox'
import { resetEntrance, TowerHeadItem } from './towerHeadItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    tower_sweep_success: true
  }
}

/** All ten floors of a storey, one above the other. */
const HEIGHT = 2446
/**
 * The height that goToFloor reckons for two floors: 191 and 207 together.
 */
const PAIR = 398
/** What they take up at the lower edge: nobody is to stand behind them. */
const BUTTONS = 120
/**
 * Distances from the middle at which heads wait until they step forward. Each then slides in on
 * its own side: an even index here means an even floor number, which TowerHeadItem places on the
 * right.
 */
const [RIGHT, LEFT] = [526, -530]
const grounds = [1, 2, 3, 4, 5, 6] as const

/** The tower from within: the ten floors of the player's storey, each with whoever keeps it. */
export class NewTowerPanel extends UIComponent {
  declare src: Scroller
  declare gp_content: Group
  declare gp_eaves: Group
  declare lbl_floor: Label
  declare btn_yijian: Button & { tip: UIComponent }
  declare btn_rank: Button
  declare btn_close: Button

  private storey = 0
  private hasFought = false
  /**
   * Index 0 is the highest floor of the storey. The items are kept and refilled when the storey
   * changes.
   */
  private readonly heads: TowerHeadItem[] = []
  /**
   * Each background name ever set, so that onExit can release those of earlier floors too.
   */
  private readonly pictures = new Set<string>()

  static async show(): Promise<NewTowerPanel> {
    const asked = expiringCachedRequest('dy.a', 'Tower.getInfo')
    const [record] = await withLoading(Promise.all([asked, checkRes('tower_new_json')]))
    // Each day has a reward of its own, whatever the server says of its record.
    record.ext = dayEnd()
    return UI.openBox(new NewTowerPanel())
  }

  constructor() {
    super()
    this.skinName = 'FullTowerMainSkin'
    this.setName('NewTowerPanel')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // High screens have room for a head of its own: else somebody would stand behind the coins.
    this.gp_eaves.visible = this.height > design.height + this.gp_eaves.height * 0.8
    if (this.gp_eaves.visible) this.src.top = this.gp_eaves.height
    this.tap(this.btn_yijian, () => NewTowerDailyClearPanel.show(TowerModel.p.f))
    this.tap(this.btn_rank, () => OpenModule.openRank(null, 'dyTower', 'dyTower'))
    this.tap(this.btn_close, this.onAndroidBack, this)
    // Kept so that `remove_fightresult` can end it. From then on `leave_fight` no longer reaches
    // this panel and closing just removes it, while a daily claim still comes through by its own
    // event.
    const leaving = this.on('leave_fight', this.afterFight, this)
    this.on('tower_sweep_success', this.afterFight, this)
    this.on('tower_clear', this.showBadge, this)
    this.on('remove_fightresult', () => {
      this.hasFought = false
      leaving?.dispose()
    })
    // Until the delayed goToFloor runs, the view rests at the lower end, where showStorey below
    // puts it, and the backgrounds are not set yet.
    this.disposeArr.push(
      cache.onChange('Tower.getInfo', this.showBadge, this),
      addDisposableListener(this.gp_content, PropertyEvent.PROPERTY_CHANGE, this.follow, this),
      callLaterTwice(() => this.goToFloor(TowerModel.floor)),
    )
    this.showBadge()
    // Once the last floor is beaten, floorRow still returns the last row, so the panel stays with
    // the top storey.
    this.showStorey(TowerModel.state)
    if (TowerModel.floor === 1) showFunGuideOnce(FunKey.dayanta)
  }

  override onExit(): void {
    // The count belongs to the module, not to this panel: without the reset the next panel would
    // reckon its waits from the floors seen here.
    resetEntrance()
    releaseFeatureRes('newTower', [...this.pictures])
    // Taken out of the session before it is called, so it runs once and may itself store a new
    // one.
    const openGift = getSessionValue('open_timegift') as (() => void) | undefined
    setSessionValue('open_timegift', undefined)
    openGift?.()
    super.onExit()
  }

  private showBadge(): void {
    this.btn_yijian.tip.visible = TowerModel.red
  }

  /** The climb took the player out of the scene where he stood. */
  markFought(): void {
    this.hasFought = true
  }

  /** Also by its own button. */
  onAndroidBack(): void {
    if (!this.hasFought) {
      UI.remove(this)
      return
    }
    // After a fight there is no scene to return to beneath the panel, so all boxes go and the city
    // is entered.
    UI.clearBox()
    void jumpTo('city')
  }

  // Floors

  private showStorey(storey: number): void {
    this.storey = storey
    this.lbl_floor.text = storeyName(storey)
    // Rows come from the top down. In the second storey index 0 is floor 20, on the right at 320,
    // and index 9 is floor 11, on the left at 320 + 9 * 191 = 2039.
    for (const [at, row] of floorsOf(storey).entries()) {
      const head = (this.heads[at] ??= new TowerHeadItem(() => this.markFought()))
      const isRight = at % 2 === 0
      head.horizontalCenter = isRight ? RIGHT : LEFT
      head.top = 320 + at * (isRight ? 207 : 191)
      head.setFloor(row)
      if (!head.parent) this.gp_content.addChild(head)
    }
    // A scroll still running would go on moving the view after the jump to the lower end.
    this.src.stopAnimation()
    this.gp_content.scrollV = Math.max(0, HEIGHT - this.src.height)
  }

  /** So that this floor stands in the lower part of the screen. */
  private goToFloor(floor: number): void {
    const { bg } = TowerModel
    for (const at of grounds) {
      // The first ground has picture 1, the last has picture 3, and the four between share picture
      // 2.
      const picture = `bg_tower_${bg}_${at === 1 ? 1 : at === 6 ? 3 : 2}_jpg`
      this.pictures.add(picture)
      partOf<Image>(this, `bg_${at}`)!.source = picture
    }
    const below = stageOf(floor) - 1
    // The height of the floor above the storey's foot. The ninth floor has 8 below it: 4 * 398 +
    // 10 = 1602. The tenth has 9: 4 * 398 + 191 = 1783.
    const rise = below % 2 ? ((below - 1) / 2) * PAIR + 191 : (below / 2) * PAIR + 10
    const lowest = Math.max(0, HEIGHT - this.src.height)
    // Held between 0 and `lowest`. In a view 1000 high `lowest` is 1446: the first floor would
    // give 1556 and stays at 1446, the fifth gives 1446 - 806 + 120 = 760, and the tenth would
    // give -217 and stops at 0.
    this.gp_content.scrollV = Math.min(lowest, Math.max(0, lowest - rise + BUTTONS))
    // Called outright, so that the heads are settled even when scrollV keeps its value.
    this.showNear()
  }

  private follow({ property }: PropertyEvent): void {
    if (property === 'scrollV') this.showNear()
  }

  /** What is out of sight is not drawn; who comes into it for the first time steps forward. */
  private showNear(): void {
    const { scrollV } = this.gp_content
    for (const head of this.heads) {
      const y = (head.top as number) - scrollV
      // A head counts as in sight as soon as any part of it is. Since enterOnce does nothing the
      // second time, this may run at every scroll step.
      head.visible = y > -head.height && y < this.src.height
      if (head.visible) head.enterOnce()
    }
  }

  private afterFight(type: FightType): void {
    if (type !== FightType.tower) return
    this.hasFought = true
    // Before any scrolling: the beaten keeper and the next one change their looks even if the view
    // does not move.
    for (const head of this.heads) head.refreshState()
    const { state, floor } = TowerModel
    // Beating floor 20 makes 21 the next, whose storey is 3 and not the 2 on show, so the way up
    // is played.
    if (state === this.storey) this.goToFloor(floor)
    else if (state <= LAST_STOREY) this.rise(state)
  }

  private rise(storey: number): void {
    const box = UI.openBox(new TowerFloorChangeBox(storey))
    box.exit(() => {
      // The box also goes when all boxes are cleared, and then this panel may be gone as well.
      if (!this.isEnter) return
      this.showStorey(storey)
      this.goToFloor(TowerModel.floor)
    })
  }
}
