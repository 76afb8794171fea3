/*
 * Builds the picture of the player's home and ties its buildings to the screens they open. The
 * table `ways` gives each button its badge rule, the function that must be unlocked and the way to
 * go; `onReady` walks through it once and wires them all. Partner, title and name are drawn at the
 * start, and the first two again when the bus reports a change. Scrolling belongs to whoever
 * listens to `myHomeScrollTo`: the map just says where to.
 */
import { partOf } from '../../../engine/ui/partOf'
import type { UIElement } from '../../../engine/ui/uiElement'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { ECookMainType } from '../../core/openers/viewTypes'
import { getUserField } from '../../core/player/userField'
import { callLaterTwice } from '../../core/view/delays'
import { isVisibleOnStage, setShownInLayout } from '../../core/view/layout'
import { setForeignText } from '../../core/view/richText'
import { FunKey } from '../../shared/funKey'
import { partnerIds } from '../../shared/growth/ids'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import type { TitleComp } from '../../ui/widgets/titleComp'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    homeMap_inited: true
    /** Where in the picture something lies that is to come onto the screen. */
    myHomeScrollTo: true
  }
}

type Building = Button & { tip: RedPointView }

interface Way {
  /** The badge's rule. */
  rule: string
  /**
   * Without it the building is open to everybody, as with `btn_benefit`.
   */
  fun?: FunKey
  /** Whoever may not go there hears nothing of it. */
  isSilent?: true
  go(): unknown
}

/** Buildings by their buttons. */
const ways: Record<string, Way> = {
  btn_relationship: { rule: '红颜', fun: FunKey.fate, go: () => OpenModule.openPartner() },
  btn_kitchen: {
    rule: '用膳',
    fun: FunKey.cooking,
    isSilent: true,
    go: () => OpenModule.openCook(ECookMainType.COOKING_MAIN),
  },
  btn_friend: { rule: '好友', fun: FunKey.friend, go: () => OpenModule.openNewFriend() },
  btn_relationshipfind: { rule: '游历', fun: FunKey.youli, go: () => OpenModule.openFateFind() },
  btn_banque: {
    rule: '私宴',
    fun: FunKey.banquet,
    go: () => OpenModule.openCook(ECookMainType.COOKING_BANQUET),
  },
  btn_benefit: { rule: '福利', go: () => OpenModule.openWelfare() },
}
/** Badges of these are looked for beyond the screen's edges. */
const withArrows = ['btn_relationship', 'btn_kitchen', 'btn_friend', 'btn_relationshipfind', 'btn_banque']

/** Where guides lead to. */
const guided: Record<string, string> = {
  guide_btn_relationship_c: 'btn_relationship',
  guide_btn_relationshipfind_c: 'btn_relationshipfind',
  guide_btn_kitchen_c: 'btn_kitchen',
  guide_btn_siYan_c: 'btn_banque',
}

const slimName = 30
const wideName = 50
/**
 * Plain digits are not matched by this property, though they are by `Emoji`; a name such as "A1"
 * therefore keeps the slim width.
 */
const hasEmoji = (name: string) => /\p{Extended_Pictographic}/u.test(name)

/** The player's house and garden: buildings lead to all that one does at home. */
export class HomeMapView extends Component {
  declare btn_relationship: Building & { role: CommonRoleComp }
  declare btn_friend: Building
  declare btn_my: UIElement & { role: CommonRoleComp; lbl_name: Label }
  declare btn_title: TitleComp

  constructor() {
    super()
    this.skinName = 'MyHomeBgSkin'
    this.drawnApart = true
  }

  override onReady(): void {
    const unlocks = FunUnlockManager.i
    for (const [name, { rule, fun, isSilent, go }] of Object.entries(ways)) {
      const building = this.building(name)
      building.tip.funName = rule
      // The second argument of `isOpen` asks for a hint when the way is locked. For the kitchen it
      // is false, so a tap there does nothing at all.
      this.tap(building, () => (!fun || unlocks.isOpen(fun, !isSilent)) && go())
      // Friends are left out because their button depends on two conditions, the switch and the
      // unlock, which are joined in the watch below. A second binding would set the same
      // visibility by the unlock alone.
      if (fun && fun !== FunKey.friend) this.disposeArr.push(unlocks.bindVisible(fun, building))
    }
    this.disposeArr.push(
      unlocks.bindVisible(FunKey.title, this.btn_title),
      funOpen.watch('friend', (isOn: boolean) =>
        setShownInLayout(this.btn_friend, isOn && unlocks.isOpen(FunKey.friend)),
      ),
    )
    const openTitles = () => unlocks.isOpen(FunKey.title, true) && OpenModule.openTitle()
    this.tap(this.btn_title, openTitles)
    this.tap(this.btn_my, openTitles)
    this.on('user_npcWife_change', this.showPartner, this)
    this.on('user_title_change', this.showTitle, this)
    // While fate is locked `showPartner` draws nobody, so the unlock has to call it again. Other
    // unlocks are ignored.
    this.on('module_unlock', (key: FunKey) => key === FunKey.fate && this.showPartner(), this)
    this.on('get_comp_by_name', this.getComp, this)
    this.showPartner()
    this.showTitle()
    this.showPlayer()
    // Sent later and not from within `onReady`; the handle goes to `disposeArr` with the others.
    this.disposeArr.push(callLaterTwice(() => put('homeMap_inited')))
  }

  private building(name: string): Building {
    // The `!` is a promise that holds for the names in `ways`. `getComp` may pass an empty name
    // and therefore checks the result itself.
    return partOf<Building>(this, name)!
  }

  get buildings(): Building[] {
    return withArrows.map((name) => this.building(name))
  }

  /** Whom the player has chosen as company; until then the first that anybody meets. */
  private showPartner(): void {
    if (!FunUnlockManager.i.isOpen(FunKey.fate)) return
    // `||` and not `??`, since 0 also stands for no choice. If the table has no such row, the
    // figure stays as it was.
    const row = getConfig('npc_json', getUserField('npcWife') || partnerIds[0])
    if (row) this.btn_relationship.role.setRoleData(row)
  }

  private showTitle(): void {
    // A player without a title, 0 included, gets 100000. While titles are locked nothing is set.
    if (FunUnlockManager.i.isOpen(FunKey.title)) this.btn_title.titleId = getUserField('title') || 100_000
  }

  /** The name stands upright, one sign under the other. */
  private showPlayer(): void {
    const { role, lbl_name } = this.btn_my
    const player = getUserField()
    role.setRoleData(player)
    // The narrow width is what breaks the name after each sign; emoji are wider and need 50
    // instead of 30.
    lbl_name.width = hasEmoji(player.uNa) ? wideName : slimName
    setForeignText(lbl_name, player.uNa)
  }

  /** Brings what a guide points at onto the screen. */
  private getComp(name: unknown): unknown {
    // `guide_btn_siYan_c`, for instance, leads to `btn_banque`. A name that is not in the table
    // becomes an empty one, finds no building and is handed back as it came.
    const building = this.building(guided[String(name)] ?? '')
    if (!building || !isVisibleOnStage(building)) return name
    // Scrolls before the building is returned, so that the guide finds it already on the screen.
    put('myHomeScrollTo', building.x)
    return building
  }
}
