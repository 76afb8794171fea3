/*
 * Lets the player put together a face part by part and sends it to the server, either for a new
 * role or, for a price, for an existing one. One face is kept for each sex, and `sex` and `part`
 * say which face and which of its entries are being edited. A change of tab, a choice or a random
 * face alters this state; `showChoices` then refills the list where needed and `draw` renders the
 * face. The button at the end leads to `create` or `changeFace`, which both use `send`, but only
 * the latter goes through `isPaid` first.
 */
import { Event } from '../../../engine/events/event'
import type { Image } from '../../../engine/ui/image'
import type { ItemTapEvent } from '../../../engine/ui/lists'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { canChangeSex, getSectName } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { addDisposableListener, addItemTapListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { getStageWidthIn, keepFitted } from '../../core/view/layout'
import {
  AvatarPart,
  type AvatarSkin,
  FACE_COST,
  type FacePart,
  FacePartRanges,
  Gender,
  randomSkin,
  SHAVEN,
} from '../../shared/avatar'
import { PropId } from '../../shared/propIds'
import { SectId } from '../../shared/sectId'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { AvatarCloth, AvatarEye, AvatarMode, composeAvatar } from '../../ui/people/composeAvatar'
import { SexTabItem } from '../../ui/people/sexTabItem'
import { confirmWithCost } from '../../ui/views/confirms'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { type FaceChoice, FacePartItem, isLocked, PartTabItem } from './faceItems'

interface AvatarSceneOptions {
  male: AvatarSkin
  female: AvatarSkin
  /** The sex that shows first. */
  grade: Gender
  /** The player's sect, 0 for none. */
  group: number
  /** A role that there is already gets another face, for its price. */
  changeMode: boolean
  initialize?: boolean
}

/** In the order of their tabs. */
const parts = [
  AvatarPart.hair,
  AvatarPart.face,
  AvatarPart.eye,
  AvatarPart.eyebrow,
  AvatarPart.nose,
  AvatarPart.mouth,
  AvatarPart.beard,
  AvatarPart.decorate,
]
/**
 * A sect whose `sex` is another value refuses each change of the sex tab, so `grade` must already
 * fit such a sect.
 */
const either = 3
const look = {
  inAvatarScene: true,
  diyMode: true,
  mode: AvatarMode.avatar,
  cloth: AvatarCloth.neck,
  eye: AvatarEye.open,
}

/** Where players choose their faces: when a role is made, and whenever one wants another. */
export class AvatarScene extends UIComponent {
  declare img_title: Image
  declare img_left: Image
  declare img_right: Image
  declare tab_sex: TabBar
  declare tab_part: TabBar
  declare list_part: List
  declare btn_sure: Button
  declare btn_random: Button
  declare btn_close: Button
  declare f1: UIElement

  /** The server knows the new role's face. */
  isCreated = false

  private sex: Gender
  private part = parts[0]!
  private readonly faces: Record<Gender, AvatarSkin>
  private readonly saved: AvatarSkin | null
  /** In creation, the sexes that may be chosen. */
  private takes = either

  constructor(
    private readonly options: AvatarSceneOptions,
    private readonly viewType: 'scene' | 'box' = 'scene',
  ) {
    super()
    const { male, female, grade, changeMode } = options
    this.sex = grade
    // These are the caller's own arrays, and `choose` writes into them in place.
    this.faces = { [Gender.male]: male, [Gender.female]: female }
    // A copy is needed for that reason: with the same array, the comparison in `draw` would find
    // no difference and the button would stay disabled.
    this.saved = changeMode ? [...this.faces[grade]] : null
    this.skinName = 'AvatarSceneSkin'
    if (viewType === 'box') this.addBehavior(new FullViewBehavior(viewType))
    statEvent({ type: LoginStatEvent.enterInitRole })
  }

  private get face(): AvatarSkin {
    return this.faces[this.sex]
  }

  override onReady(): void {
    console.log('=====createRole=====')
    platformPort.getPlatComp('phase')?.phase('createRole')
    // The boughs begin at the edges of the screen: low ones show more than the design is wide, tall ones keep a bar free.
    keepFitted(this, () => {
      // On a stage of 800 with a width of 720 both become (720 - 800) / 2 = -40, which is 40
      // beyond each side.
      this.img_left.left = this.img_right.right = (this.width - getStageWidthIn(this.img_left)) / 2
      // Takes back the scene's own offset: with y = 60 and a scale of 0.5 the top is -120.
      this.img_left.top = this.img_right.top = -this.y / this.scaleY
    })
    const { changeMode, group } = this.options
    this.img_title.source = `title_creatrole_${changeMode ? 2 : 1}_png`
    this.btn_close.visible = changeMode
    this.tap(this.btn_close, () => UI.remove(this))
    this.tap(this.btn_random, this.chooseAtRandom, this)
    this.tap(this.btn_sure, changeMode ? this.changeFace : this.create)
    this.list_part.itemRenderer = FacePartItem
    this.tab_part.itemRenderer = PartTabItem
    setListData(this.tab_part, parts.map(String))
    this.tab_part.selectedIndex = 0
    this.disposeArr.push(
      addItemTapListener(this.list_part, ({ item }: ItemTapEvent) => this.choose(item)),
      addDisposableListener(this.tab_part, Event.CHANGE, this.partChanged, this),
    )
    this.tab_sex.visible = this.viewType === 'scene'
    if (this.tab_sex.visible) {
      this.takes = getConfig('group_json', group)?.sex ?? either
      this.tab_sex.itemRenderer = SexTabItem
      setListData(this.tab_sex, ['1', '2'])
      this.disposeArr.push(
        addDisposableListener(this.tab_sex, Event.CHANGING, this.refuseSex, this),
        addDisposableListener(this.tab_sex, Event.CHANGE, this.sexChanged, this),
        callLaterTwice(() => {
          this.tab_sex.selectedIndex = this.sex === Gender.female ? 1 : 0
        }),
      )
    }
    this.showChoices()
    this.draw()
  }

  override onExit(): void {
    if (isReleaseEnabled()) releaseFeatureRes('create')
  }

  private refuseSex(event: Event): void {
    const { group } = this.options
    if (this.takes === either) return
    // Keeps the tab from turning, so `sexChanged` isn't reached and `sex` stays as it was.
    event.preventDefault()
    tooltipTR('create@tip1', { name: getSectName(group) })
  }

  private sexChanged(): void {
    this.sex = this.tab_sex.selectedIndex === 1 ? Gender.female : Gender.male
    this.showChoices()
    this.draw()
  }

  private partChanged(): void {
    this.part = parts[this.tab_part.selectedIndex] ?? parts[0]!
    this.showChoices()
    this.draw()
  }

  private showChoices(): void {
    const { part, sex, face } = this
    const { group } = this.options
    const isMonk = group === SectId.shaolin && part === AvatarPart.hair
    // Hair is the first tab, so a face of this sect is shaven as soon as the scene opens, and
    // again whenever the choices of hair are listed.
    if (isMonk) face[part] = SHAVEN
    // Other hair is listed too; `choose` asks `isLocked` before it takes one.
    const ids = isMonk
      ? [SHAVEN, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12]
      : FacePartRanges[sex === Gender.male ? 'male' : 'female'][AvatarPart[part] as FacePart]
    // Shared by all items of the list, so it must be set before they get their data.
    FacePartItem.chosen = face[part]!
    const choices = ids.map((id): FaceChoice => ({ grade: sex, pos: part, id, group }))
    setListData(this.list_part, choices, { resetScrollerHV: true })
  }

  private choose(choice: FaceChoice): void {
    if (isLocked(choice)) {
      tooltipTR('create@tip2')
      return
    }
    this.face[this.part] = choice.id
    FacePartItem.chosen = choice.id
    this.draw()
    put('face_select')
  }

  /**
   * Replaces only the face of the sex now shown, with a new array, so the choices must be listed
   * again to mark the new part.
   */
  private chooseAtRandom(): void {
    const face = randomSkin(this.sex)
    if (this.options.group === SectId.shaolin) face[AvatarPart.hair] = SHAVEN
    this.faces[this.sex] = face
    this.showChoices()
    this.draw()
  }

  private draw(): void {
    const { face, saved } = this
    composeAvatar(face, this, look, 'full', false)
    // Something must differ from the face at the start: [1, 2, 4] against a saved [1, 2, 3]
    // enables the button, and going back to 3 disables it.
    if (saved) setEnabled(this.btn_sure, !saved.every((part, at) => part === face[at]))
    this.btn_sure.whyNot = 'create@sameFace'
  }

  /**
   * Reads sex and face when called, so it sends what is shown at that moment.
   */
  private send = () => paidRequest('u.f', { sex: this.sex, skin: this.face })

  private readonly create = singly(async () => {
    try {
      // Without a proper reply, or when the scene was left meanwhile, `isCreated` stays false.
      if (!isReply(await this.send()) || !this.isEnter) return
      // Set before the removal, so that whatever runs on closing already finds it true.
      this.isCreated = true
      console.log('=====createRoleOk=====')
      UI.remove(this)
      platformPort.getPlatComp('phase')?.phase('createRoleOk')
      statEvent({ type: LoginStatEvent.initRoleSuc })
    } catch (error) {
      statEvent({ type: LoginStatEvent.initRoleFail })
      // Thrown on after the report, so the caller still learns of the failure.
      throw error
    }
  })

  private readonly changeFace = singly(async () => {
    // Comes before the price, so nobody is asked to pay for a change that is refused.
    if (!canChangeSex() && this.sex !== getUserField('sex')) {
      tooltipTR('create@tip1', { name: getSectName(getUserField('group')) })
      return
    }
    // `isPaid` takes nothing itself; it only gets the player's consent and checks what he owns
    // before the request goes out.
    if (!(await this.isPaid()) || !isReply(await this.send())) return
    tellSuccess('create@change')
    UI.remove(this)
  })

  /** The server takes what there is: a mask, or else ingots. */
  private async isPaid(): Promise<boolean> {
    if ((await confirmWithCost('create@confirm', PropId.yirong, 1)) !== 'yes') return false
    // With no mask, the first yes isn't enough: a second question offers the price in ingots, and
    // that needs its own yes and enough of them.
    if (PropModel.hasEnough(PropId.yirong, 1)) return true
    const lack = tr('main@propLack', { prop: PropModel.getName(PropId.yirong) })
    return (
      (await confirmWithCost(lack, PropId.gc, FACE_COST)) === 'yes' && PropModel.hasEnoughGc(FACE_COST, true)
    )
  }
}
