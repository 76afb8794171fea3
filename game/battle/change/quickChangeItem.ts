/*
 * Draws one row of the list from which the player picks something to wear. New data sets the skin
 * state for its kind, fills the parts common to all kinds, then runs the entry of `show` for that
 * kind and draws the durability last. The row judges nothing itself: a tap hands its item to the
 * `wear` function that came with the data. The weapon view is the one thing to be disposed, before
 * each new item and on exit.
 */
import { resources } from '../../../engine/resource/resourceManager'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { disposeNull } from '../../core/view/delays'
import { getBaseQuality, setPaperColor } from '../../core/view/format'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import { FashionModel } from '../../models/role/fashionModel'
import { type ArmView, showArmView } from '../../ui/items/armView'
import { showWear, type WearBar } from '../../ui/widgets/wearBar'
import { QuickChangeKind } from './quickChangeKind'
import type { Wearable } from './wardrobes'

interface Row {
  one: Wearable
  kind: QuickChangeKind
  isNew: boolean
  wear: (one: Wearable) => void
}

/** Something to wear, with what is left of it. */
export class QuickChangeItem extends Item {
  declare com_arm: ArmView & Group
  declare com_head: HeadView & { img_bg: Image; img_bg_front: Image }
  declare pro_naijiu: WearBar
  declare img_fashion_bg: Image
  declare lbl_player: Label
  declare arm_rect: UIElement
  declare lbl_name: Label
  declare img_type: Image
  declare img_quality: Image
  declare img_fashion: Image
  declare img_miji: Image
  declare img_effect_type: Image
  declare lbl_arm_desc: Label
  declare img_wear: Image
  declare img_token: Image
  declare img_new: UIElement
  declare img_activity_limit: UIElement
  /**
   * What showArmView handed back for the weapon on show; null while the row shows another kind.
   */
  private weapon: Disposable | null = null

  override onReady(): void {
    this.tap(this.arm_rect, () => {
      // Read at the tap and not when the handler is set, so a row that has been given another item
      // wears the current one.
      const { one, wear } = this.data as Row
      wear(one)
    })
    this.on('current_armSkinDu_change', this.showDurability, this)
  }

  override onDataUpdate(row: Row | null): void {
    // A null item leaves the old look and the old weapon in place; onExit still releases the
    // weapon.
    if (!row) return
    const { one, kind, isNew } = row
    this.currentState = states[kind]
    // Released before the next one is made. Only the ARM entry sets it again, so a row that turns
    // to another kind holds none.
    this.weapon = disposeNull(this.weapon)
    this.img_type.source = `icon_arm_god_${one.quality}_png`
    this.lbl_name.text = tr(one.name)
    setPaperColor(this.lbl_name, one.quality)
    this.img_wear.visible = one.isWorn
    this.img_new.visible = isNew
    this.img_activity_limit.visible = !!one.isLimited
    this.img_effect_type.visible = !!one.label
    // Set only when there is a label, so that no picture with 'undefined' in its name is asked
    // for.
    if (one.label) this.img_effect_type.source = `img_arm_type_${one.label}_png`
    this.img_quality.source = `box_fashion_quality_${getBaseQuality(one.quality) ?? 1}_png`
    // Comes after the common parts because the ARM entry replaces the plain name with the spaced
    // one, 'ABC' becoming 'A B C'.
    this.show[kind](one)
    this.showDurability()
  }

  /**
   * The Record type demands an entry for each kind, so a new kind does not compile until it is
   * added here and in `states`.
   */
  private readonly show: Record<QuickChangeKind, (one: Wearable) => void> = {
    [QuickChangeKind.ARM]: ({ id, durability, name }) => {
      this.weapon = showArmView(this.com_arm, null, id, null, durability <= 0)
      this.lbl_name.text = spaced(tr(name))
      // A weapon that the table does not know counts as having no salary, which hides the
      // description.
      const { salary = 0, salaryValue = 0 } = getConfig('shenbing_skin_json', id) ?? {}
      this.lbl_arm_desc.visible = salary > 0
      // salaryValue is a fraction: 0.15 is shown as +15%.
      if (salary > 0)
        this.lbl_arm_desc.text = `${PropModel.getName(salary)}+${Math.round(100 * salaryValue)}%`
    },
    [QuickChangeKind.FASHION]: ({ id }) => {
      this.img_fashion_bg.source = `Hp_bg_${id}_png`
      setForeignText(this.lbl_player, getUserField('uNa'))
      this.img_fashion.source = getItemIcon(FashionModel.getConf(id)?.propId ?? 0)
    },
    [QuickChangeKind.WUXUE]: ({ id }) => {
      this.img_miji.source = `img_miji_${id}_png`
      const { com_head: head } = this
      // cardEso is emptied in a copy, so the head is drawn without the player's own one and his
      // data stays untouched.
      setHeadView(head, { ...getUserField(), cardEso: null })
      // For an id of 7 these are head_bg_player_7_png and head_bg_player_7_2_png.
      const [frame, front] = ['', '_2'].map((part) => `head_bg_player_${id}${part}_png`)
      // An unknown frame leaves the picture that the head already has, while an unknown front is
      // hidden.
      if (resources.knows(frame!)) head.img_bg.source = frame!
      head.img_bg_front.visible = resources.knows(front!)
      if (head.img_bg_front.visible) head.img_bg_front.source = front!
    },
    [QuickChangeKind.TOKEN]: ({ id }) => {
      this.img_token.source = getItemIcon(id)
    },
  }

  private showDurability(): void {
    const { one, kind } = (this.data ?? {}) as Partial<Row>
    // The bus event can come before the row has data. kind is compared with undefined because ARM
    // is 0 and would fail a plain truth test.
    if (!one || kind === undefined) return
    showWear(this.pro_naijiu, one.durability, one.whole, 'progress_arm_fight', true)
  }

  override onExit(): void {
    this.weapon = disposeNull(this.weapon)
    super.onExit()
  }
}

/**
 * These have to match the state names in the skin of the row letter for letter.
 */
const states: Record<QuickChangeKind, string> = {
  [QuickChangeKind.ARM]: 'arm',
  [QuickChangeKind.FASHION]: 'fashion',
  [QuickChangeKind.WUXUE]: 'tarvel',
  [QuickChangeKind.TOKEN]: 'token',
}

/** Names of weapons stand wide. */
const spaced = (name: string) => [...name].join(' ')
