/*
 * Shows the gem in one hole of an equipment place, together with the gems that fit there, and lets
 * the player swap it or take it out. The place and hole given to show arrive in onReady and stay
 * fixed while the box is open. Changes in the bag or the equipment run refresh again. A successful
 * insertion raises 'equip_gem_change', and the box closes itself on hearing it.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { calcDataPower, PropertySet } from '../../../core/attributes/propertySet'
import { getItemRow } from '../../../core/items/itemTables'
import { singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { callLaterTwice } from '../../../core/view/delays'
import { getQualityColor, getQualityStroke, setPaperColor } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { getGradeName } from '../../../core/view/wording'
import { EquipSlot } from '../../../models/role/equipSlot'
import { getFitGems, getGemHole } from '../../../models/role/gems'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { GemFitItem } from './gemFitItem'
import { ANY_GEM, byPower, raisedGem } from './gemPower'
import { setGem } from './gemRequests'

/** The gem of one hole, and those that could take its place. */
export class EquipGemChangeView extends UIComponent {
  /** The qualities whose colours the names of the kinds have; none has that of the rest. */
  static readonly typeQuality: Record<string, number | undefined> = {
    atk: 11,
    def: 3,
    hp: 2,
    perHit: 8,
    perDodge: 8,
  }

  declare lbl_limit: Label
  declare zb: PropItemComp
  declare lbl_name: Label
  declare list_shuxing: List
  declare lbl_num: Label
  declare list_gem: List
  declare grp_no: DisplayObject
  declare btn_off: Button
  declare btn_get: Button

  /**
   * Place and hole are both counted from 1, as the gem page passes them.
   */
  private pos = 1
  private grid = 1

  static show(pos: number, grid: number): EquipGemChangeView {
    return UIOpen.openBox(new EquipGemChangeView(), pos, grid)
  }

  constructor() {
    super()
    this.skinName = 'PanelGemChangeSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(pos: number, grid: number): void {
    // Stored before showLimit and refresh run, as both read them from the fields; otherwise they
    // would describe hole 1 of place 1.
    Object.assign(this, { pos, grid })
    this.list_shuxing.itemRenderer = PropertyRowItem
    this.list_gem.itemRenderer = GemFitItem
    // Gem id 0 for a given place and hole empties it.
    this.tap(
      this.btn_off,
      singly(() => setGem(pos, grid, 0)),
    )
    this.tap(this.btn_get, () => {
      // The bag opens at the ways to get gems, and the box makes room for it.
      void OpenModule.openBag('getway', ANY_GEM)
      UI.remove(this)
    })
    this.on('equip_gem_change', () => UI.remove(this))
    followPossessions(this, this.refresh, ['Bag.getList'], 'user_equip_change')
    this.showLimit()
    this.refresh()
  }

  /**
   * Names the kind of gem the hole takes, in the colour of that kind. A `def` hole gives quality 3
   * and the text of 'main@def' followed by 'main@gem'. `hp` uses the key 'main@hp1' instead of its
   * own name. A hole without a row is treated as `atk`, and a kind without an entry gets quality
   * 11.
   */
  private showLimit(): void {
    const type = getGemHole(this.pos, this.grid)?.type ?? 'atk'
    const quality = EquipGemChangeView.typeQuality[type] ?? 11
    const v = tr(`main@${type === 'hp' ? 'hp1' : type}`) + tr('main@gem')
    const colours = { clr: getQualityColor(quality, true), sClr: getQualityStroke(quality) }
    setHtmlText(this.lbl_limit, tr('main@gemLimit', { v, ...colours }))
  }

  /**
   * The state of the skin changes at once, while the contents are filled in by a delayed call.
   * That call keeps the `held` read here, so the upper part and the rows compare with the same
   * gem. Its handle goes to disposeArr, so it is given up with the box.
   */
  private refresh(): void {
    const { pos, grid } = this
    const held = EquipSlot.get(pos).getGem(grid)
    this.currentState = held ? 'state_1' : 'state_2'
    this.disposeArr.push(
      callLaterTwice(() => {
        if (held) this.showHeld(held)
        const fit = getFitGems(pos, grid).sort(byPower)
        setListData(
          this.list_gem,
          fit.map(({ cId, num }) => ({ cId, num, held, choose: () => this.insert(cId) })),
        )
        // The note about missing gems depends on those that fit this hole, not on whether the bag
        // has gems at all.
        this.grp_no.visible = !fit.length
      }),
    )
  }

  /**
   * The list of attributes and the power number come from the same raised values, so they agree
   * with each other. A gem without an item row gets an empty name and quality 1.
   */
  private showHeld(gem: number): void {
    const item = getItemRow(gem)
    const raised = raisedGem(gem)
    this.zb.setProp({ propId: gem })
    this.lbl_name.text = `${tr(item?.name ?? '')}（${getGradeName(item?.quality ?? 1)}）`
    setListData(this.list_shuxing, new PropertySet(raised).getPropertys())
    this.lbl_num.text = String(calcDataPower(raised))
    for (const label of [this.lbl_name, this.lbl_num]) setPaperColor(label, item?.quality ?? 1)
  }

  /**
   * The event that closes the box is sent only after success; a refused request leaves it open
   * with its list.
   */
  private readonly insert = singly(async (cId: number) => {
    if (await setGem(this.pos, this.grid, cId)) put('equip_gem_change')
  })
}
