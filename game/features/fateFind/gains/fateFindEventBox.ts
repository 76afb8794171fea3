/*
 * Tells the story of a single journey, with a picture, a sentence and what was gained. The caller
 * finds the story with storyOf and hands it to the box together with the gain. The gain then
 * decides between two ways of telling, a thing found or a person met. Each picture used is also
 * noted in a shared set that outlives the box.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { setShownInLayout } from '../../../core/view/layout'
import { setHtmlText } from '../../../core/view/richText'
import type { TravelFind, TravelMeeting } from '../../../shared/growth/rows/travel'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { UIOpen } from '../../../ui/views/uiOpen'
import type { TravelGain } from './gains'

type Story = TravelMeeting | TravelFind

const townPicture = 'box_relationship_font_png'
/** Of the stories told while the town is open, with which they go. */
export const storyPictures = new Set<string>()

/** What the table tells of that gain. */
export function storyOf({ eventId, npc, propId }: TravelGain): Story | undefined {
  const row = getConfig('group_new_travel_json', eventId)
  // The gain's propId decides which half of the row is searched. An unknown event, or a gain that
  // the row does not list, gives undefined, which the caller has to handle before opening a box.
  return propId
    ? row?.eventAwards.find((find) => find.propId === propId)
    : row?.npcAwards.find((meeting) => meeting.npc === npc)
}

/** The story of one journey. */
export class FateFindEventBox extends UIComponent {
  declare img_event: Image
  declare role: CommonRoleComp
  declare lbl_desc: Label
  declare lbl_get: Label
  declare lbl_reward: Label
  declare g_item: Group
  declare item: PropItemComp
  declare lbl_num: Label

  static show(story: Story, gain: TravelGain): FateFindEventBox {
    return UIOpen.openBox(new FateFindEventBox(story, gain))
  }

  constructor(
    private readonly story: Story,
    private readonly gain: TravelGain,
  ) {
    super()
    this.name = 'FateFindEventBox'
    this.skinName = 'PanelEventRelationshipSkin'
  }

  override onReady(): void {
    const { gain, story } = this
    // An empty picture name counts as none, too, and gets the town's picture.
    const picture = story.bg || townPicture
    storyPictures.add(picture)
    this.img_event.source = picture
    this.role.visible = !!gain.npc
    // A find without a number counts as one. Without a propId the gain must name a person, as the
    // other way of telling relies on npc.
    if (gain.propId) this.tellFind(gain.propId, gain.num ?? 1)
    else this.tellMeeting(gain.npc!)
  }

  private tellFind(propId: number, num: number): void {
    const reward = PropModel.getName(propId)
    setHtmlText(this.lbl_desc, tr(this.story.desc, { reward, position: this.story.name }))
    this.lbl_reward.text = reward
    this.item.setProp({ propId, opts: { nameVisible: false } })
    this.lbl_num.text = `x${num}`
  }

  private tellMeeting(npc: number): void {
    // Here a missing row would fail at once: the name and the icon are both taken from it.
    const row = getConfig('npc_json', npc)!
    const { name } = row
    const { num } = this.gain
    this.role.setRoleData({ icon: row.icon })
    setHtmlText(this.lbl_desc, tr(this.story.desc, { name, position: this.story.name }))
    // Without a number the sentence stands alone and the label lbl_get goes too. With num 5 the
    // other text is used and ends in x5.
    this.lbl_reward.text =
      num === undefined ? tr('main@fateShipUP3', { name }) : `${tr('main@fateShipUP1', { name })} x${num}`
    setShownInLayout(this.lbl_get, num !== undefined)
    // The item and its number belong to finds only, so a meeting takes both out of the layout.
    setShownInLayout(this.g_item, false)
    setShownInLayout(this.lbl_num, false)
  }
}
