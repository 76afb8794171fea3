/*
 * Lets a player without a sect look through them and choose one, on top of the ordinary fight
 * panel. The sect in view lives in sgd.groupId and the view, look or fight, in its inner flag; the
 * tabs change these first and then redraw figure, tip, background and houses from them. In the
 * fight view a ticker drills the player's fighter against a dummy. choose() asks for a yes, sends
 * the choice and calls goOn after the server has accepted it.
 */
import { Event } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import { FightPanel } from '../../../battle/panel/fightPanel'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getOwnFighterData } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { addDisposableListener } from '../../../core/util/disposables'
import { getSafeArea } from '../../../core/util/safeArea'
import { callLaterTwice, disposeNull } from '../../../core/view/delays'
import { AvatarPart, type AvatarSkin, Gender, plainFaces, SHAVEN } from '../../../shared/avatar'
import { type FighterId, FightType } from '../../../shared/fight'
import type { SectRow } from '../../../shared/tables'
import { allSects, BOTH_SEXES, takesSex } from '../../../shared/world/sects'
import { PropItem } from '../../../ui/items/propItem'
import { clearAvatar } from '../../../ui/people/avatarFigure'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { SexTabItem } from '../../../ui/people/sexTabItem'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { GroupBuildingView } from '../../../world/sect/groupBuildingView'
import { drill, turnMs } from '../drill'
import type { Tick } from '../strikes'
import { SelectGroupSectTabItem, ShowTabItem, type ShowType } from './sectTabItem'
import { sgd } from './selectGroupDelegate'

const sectTabs = allSects.map(({ id }) => String(id))
/**
 * Id of the sect whose men are drawn with a shaven head.
 */
const monks = 1
/** Somebody who has learnt all there is to learn. */
const master = { pos: 8, cShow: 101_008, equipMaster: 8, attr: { atk: 410_373 } }
const highestUltimate = 4

/** Whoever has no sect yet turns over the six of them, sees himself as a disciple of each, and chooses one. */
export class SelectGroupFightPanel extends FightPanel {
  declare tab_group: TabBar
  declare tab_sex: TabBar
  declare tab_tab: TabBar
  declare btn_confirm: Button
  declare cop_player: CommonRoleComp
  declare grp_fight: Group
  declare btn_container: Group
  declare g_tip_skill: Group
  declare grp_sects: Group
  declare list_skill: List
  declare lbl_type: Label
  declare img_bg_1: Image
  declare img_icon: Image
  declare img_text: Image
  declare img_tip: Image

  /** Only a choice leads on. */
  readonly noAndroidBack = true
  /**
   * The sex in view, not the player's own, though it starts as that. A sect for one sex overwrites
   * it, and the next sect for both keeps what it finds.
   */
  private sex = getUserField('sex') as Gender
  private goOn: (() => void) | undefined
  private readonly memory = new Map<FighterId, Tick>()
  private ticker: Disposable | null = null
  /** The sect whose houses show. */
  private houses = 0

  /** `goOn` is called once the server knows the choice. */
  static async enter(goOn?: () => void): Promise<void> {
    if (getUserField('group')) {
      goOn?.()
      return
    }
    sgd.setIsIn(true)
    const snapshot = await sgd.reconnect()
    // Asked after the wait, because another call may have opened the panel in the meantime and
    // there should be one at a time.
    if (UI.hasUIComponent(SelectGroupFightPanel)) return
    UI.openBox(new SelectGroupFightPanel(FightType.selectGroup, snapshot, sgd, 'SelectGroupSkin'), goOn)
  }

  constructor(...args: ConstructorParameters<typeof FightPanel>) {
    super(...args)
    attachModule(this, 'selectGroupFight')
  }

  private get sect(): SectRow {
    // Read anew from sgd at each use, so whatever runs after a change of groupId sees the new
    // sect.
    return getConfig('group_json', sgd.groupId)!
  }

  override onReady(goOn?: () => void): void {
    this.goOn = goOn
    super.onReady()
    this.cop_bottom!.visible = false
    for (const part of [this.grp_sects, this.img_tip, this.g_tip_skill]) part.top += getSafeArea().top
    this.list_skill.itemRenderer = PropItem
    this.addTabs(this.tab_group, SelectGroupSectTabItem, sectTabs, (sect) => this.showSect(Number(sect)))
    this.addTabs(this.tab_sex, SexTabItem, [String(Gender.male), String(Gender.female)], (sex) =>
      this.showSex(Number(sex)),
    )
    // CHANGING comes before the tab turns and can still be stopped, while CHANGE, used in addTabs,
    // comes after.
    this.disposeArr.push(addDisposableListener(this.tab_sex, Event.CHANGING, this.refuseSex, this))
    this.addTabs(this.tab_tab, ShowTabItem, ['common', 'fight'], (type) => this.show(type as ShowType))
    this.tap(this.btn_confirm, () => this.choose())
    // addTabs selects the first tab before it listens for changes, so the first sect and the first
    // view have to be shown by hand.
    this.showSect(Number(this.tab_group.selectedItem))
    this.show('common')
  }

  private addTabs(
    bar: TabBar,
    itemRenderer: TabBar['itemRenderer'],
    names: string[],
    select: (name: string) => void,
  ): void {
    bar.itemRenderer = itemRenderer
    setListData(bar, names)
    bar.selectedIndex = 0
    this.disposeArr.push(addDisposableListener(bar, Event.CHANGE, () => select(bar.selectedItem)))
  }

  // The sect

  private showSect(id: number): void {
    // Has to come first: the sect's row, the face and the background all depend on it.
    sgd.groupId = id
    const { sex, unique, card = [] } = this.sect
    this.img_icon.source = `icon_menpai_${id}_png`
    this.img_text.source = `tip_menpai_${id}_png`
    this.lbl_type.text = unique
    setListData(
      this.list_skill,
      card.map((propId) => ({ propId })),
    )
    this.showTip()
    // A sect for both keeps the sex in view; otherwise the sect's own sex is shown, whatever the
    // player is.
    this.showSex(sex === BOTH_SEXES ? this.sex : sex)
    // Follows showSex(), which sets this.sex. Sexes count from 1 and tabs from 0, so a woman, 2,
    // is tab 1.
    this.tab_sex.selectedIndex = this.sex - 1
    // The tabs may still be on their way.
    this.disposeArr.push(
      callLaterTwice(() => {
        // The tab of a sex the sect does not take stays in place but is dimmed to half.
        for (const [at, tab] of this.tab_sex.children.entries())
          tab.alpha = takesSex(this.sect, at + 1) ? 1 : 0.5
      }),
    )
    this.refreshBg()
  }

  private showTip(): void {
    const { id, sex } = this.sect
    // The tip belongs to the look of a sect, so it depends on the view as well and show() calls
    // this again after each switch.
    this.img_tip.visible = sex !== BOTH_SEXES && sgd.isIn()
    if (sex !== BOTH_SEXES) this.img_tip.source = `tip_select_menpai_${id}_png`
  }

  private refuseSex(event: Event): void {
    const { sex } = this.sect
    // event.data is the index about to be selected. For a sect of women, sex 2, index 1 passes and
    // index 0 is stopped and explained.
    if (sex === BOTH_SEXES || event.data === sex - 1) return
    event.preventDefault()
    this.tellSex()
  }

  private tellSex(): void {
    const { group, sex } = this.sect
    const who = tr(sex === Gender.male ? 'group@Nan' : 'group@Nv')
    screens.tooltip(tr('group@sexNeed', { 0: tr(group), 1: who }))
  }

  private showSex(sex: Gender): void {
    this.sex = sex
    // The old figure is cleared before the new one is set, and then the fighter is rebuilt, so
    // that look and fight show the same disciple.
    clearAvatar(this.cop_player)
    this.cop_player.setRoleData({ skin: this.face, groupId: sgd.groupId, position: 1 })
    this.userInfoChange()
  }

  private get face(): AvatarSkin {
    const { sex, skin } = getUserField()
    // The player's own skin fits only his own sex; for the other one a plain face is used. The
    // spread makes a copy, since shaving the head below would otherwise change the player's data
    // or the shared faces.
    const face = [...(this.sex === sex ? skin : plainFaces[this.sex])]
    if (sgd.groupId === monks && this.sex === Gender.male) face[AvatarPart.hair] = SHAVEN
    return face
  }

  // Its look and its blows

  private show(type: ShowType): void {
    const isFight = type === 'fight'
    // The flag must be turned before showTip() and refreshBg(), which both read it.
    sgd.setIsIn(!isFight)
    for (const part of [this.tab_sex, this.cop_player]) part.visible = !isFight
    for (const part of [
      this.grp_fight,
      this.grp_bottom,
      this.hurtContainer,
      this.container,
      this.g_tip_skill,
    ])
      part!.visible = isFight
    this.showTip()
    this.refreshBg()
    // The former ticker ends before another may start, so two never strike at once and none runs
    // on behind the look of a sect.
    this.ticker = disposeNull(this.ticker)
    if (isFight)
      this.ticker = setInterval(
        () => drill(this, [this.my, ...this.playerList], this.memory, 1),
        null,
        turnMs,
      )
  }

  override refreshBg(): void {
    this.img_bg_1.source = sgd.res()
    // On low screens everything is shown smaller; the ground still reaches the edges.
    this.img_bg_1.scaleX = this.img_bg_1.scaleY = 1 / this.scaleX
    // 0 stands for no houses, as in the fight view. Opening the panel draws the background twice
    // for the same sect, and the comparison spares building the houses a second time.
    const houses = sgd.isIn() ? sgd.groupId : 0
    if (houses === this.houses) return
    this.houses = houses
    this.btn_container.removeChildren()
    if (houses) this.btn_container.addChild(new GroupBuildingView(houses, 'info'))
  }

  override getBg(): Image {
    return this.img_bg_1
  }

  /** The player as a master of the sect, whatever he wears meanwhile. */
  override userInfoChange(): void {
    const { my } = this
    if (!my) return
    const disciple = { group: sgd.groupId, sex: this.sex, skin: this.face }
    // Later parts win: the player's own data, then the master's values, then sect, sex and face in
    // view. A player of level 12 thus fights with the master's attributes and the chosen look.
    const role = Object.assign(getOwnFighterData(), master, disciple) as Fighter
    this._myId = role.id
    this._meInfo = role
    // The scene is set before the role is handed over.
    my.sceneId = sgd.sceneId()
    my.setUserInfo(role)
  }

  override updateBossHp(): void {}

  override getPos(): HeadPlace {
    return { x: 0, y: 500, normal: true }
  }

  override getJuexueMvName(stage: string): string {
    return super.getJuexueMvName(stage, sgd.groupId, highestUltimate)
  }

  override isHighJuexue(): boolean {
    return super.isHighJuexue(highestUltimate)
  }

  /** Nobody here can be chosen. */
  override async selectTarget(): Promise<void> {}

  // The choice

  private readonly choose = singly(async () => {
    const { id, group } = this.sect
    // Looks at the player's real sex, because a sect for the other one can be viewed freely but
    // not joined.
    if (!takesSex(this.sect, getUserField('sex'))) {
      this.tellSex()
      return
    }
    const answer = await screens.confirm({
      title: 'common@tip',
      text: tr('group@preChooseConfirm', { 0: tr(group) }),
      yes: 'group@preChooseYes',
      no: 'group@preChooseNo',
    })
    // The request goes out only after a yes. The last test covers a panel that was closed while
    // the answer was on its way: goOn is not called then.
    if (answer !== 'yes' || !isReply(await socketRequest('gp.d', { gId: id })) || !this.isEnter) return
    UI.remove(this)
    this.goOn?.()
  })

  // Around it

  override onGetVisible(): boolean {
    return false
  }

  override reconnectError(): void {
    UI.remove(this)
  }

  override onExit(): void {
    // The ticker is not in disposeArr, so it has to be stopped here or it would strike on after
    // the panel is gone.
    this.ticker = disposeNull(this.ticker)
    super.onExit()
  }
}
