/*
 * Steps through the talk of an outing, one line for each tap, and shows the figure of whoever
 * speaks. next is the index of the line to come; showNext runs first from onReady and then from
 * the taps, and raises it each time. Past the last line it calls done and does not close the view,
 * which is left to the one who passed done.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import type { OutingStory } from '../../../shared/growth/rows/partner'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { fillPartnerPlate, type PartnerPlate } from '../../../ui/people/partnerPlate'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { lockTouchBriefly } from '../../../ui/views/touchLock'

/** Who says a line; all others only tell. */
enum Speaker {
  /**
   * Compared with the role of each line in the story table, so the numbers must match that data.
   */
  player = 1,
  partner = 2,
}

/** The partner's own page is kept. */
const keptPicture = 'bg_partner_detail_jpg'

/** What both say to each other on the way. */
export class PartnerInviteTalkView extends UIComponent {
  declare img_bg: Image
  declare role_left: CommonRoleComp
  declare role_right: CommonRoleComp
  declare plate: PartnerPlate
  declare lbl_talk: Label
  declare rect1: Group

  private next = 0

  /** `done` comes once, with the tap on the last line. */
  constructor(
    private readonly npc: number,
    private readonly done: () => void,
    private readonly story: OutingStory | null = getConfig('npc_partner_invite_json', npc),
  ) {
    super()
    this.name = 'PartnerInviteTalkView'
    this.skinName = 'PartnerInviteTalkSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const row = getConfig('npc_json', this.npc)!
    this.img_bg.source = this.picture
    this.role_left.setRoleData({ icon: row.icon })
    this.role_right.setRoleData(getUserField())
    fillPartnerPlate(this.plate, row)
    this.tap(this.rect1, this.showNext, this)
    this.showNext()
  }

  override onExit(): void {
    if (this.picture !== keptPicture) releaseFeatureRes('', [this.picture])
  }

  private get picture(): string {
    return this.story?.res ?? keptPicture
  }

  private showNext(): void {
    lockTouchBriefly()
    const lines = this.story?.talk ?? []
    const line = lines[this.next++]
    if (!line) {
      // next has been raised even though no line was left. With 3 lines the fourth call sees 4 and
      // reports the end, a fifth sees 5 and stays silent. A story without lines reports it at
      // once, from onReady.
      if (this.next === lines.length + 1) this.done()
      return
    }
    const isPartner = line.role === Speaker.partner
    // A line told by neither of the two takes the state 'right' as well, but with both figures and
    // the plate hidden.
    this.setState(isPartner ? 'left' : 'right')
    this.role_left.visible = this.plate.visible = isPartner
    this.role_right.visible = line.role === Speaker.player
    this.lbl_talk.text = line.desc
  }
}
