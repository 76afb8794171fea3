/*
 * Shows a page for something the player does once in the publisher's window, and fetches its
 * reward. The base class holds the behaviour, and each subclass only hands it a Deed with the
 * names that differ. The number in the player's record drives everything: it decides what the
 * button says, whether a tap opens the window or claims, and when the button gives way to the
 * finished mark.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { type EventName, put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import { getPlatConstant } from '../../../boot/platforms/registry'
import { paidRequest } from '../../../core/net/payments'
import type { RewardRoute } from '../../../core/net/replies'
import { isReply, singly } from '../../../core/net/requests'
import { setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { serverNow } from '../../../core/time/serverClock'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { LivePage } from '../../../ui/views/livePage'
import { showRewards } from './community/community'

interface Deed {
  skinName: string
  /** In the player's record: 1 done, 2 rewarded. */
  field: 'certification' | 'account'
  /**
   * Key of the row in awards_json whose rewards fill the two cells.
   */
  awards: string
  /**
   * Setting under which the server time of the latest opening is kept.
   */
  seen: string
  tapped: EventName
  label: string
  /** The publisher's window for it. */
  action: string
  /**
   * Put when the window has ended; the page then looks at the record again and may claim.
   */
  done: EventName
  route: RewardRoute
  claimed: EventName
}

/**
 * Any other value counts as not done yet, and the button then leads to the publisher's window.
 */
const [DONE, REWARDED] = [1, 2]

/** Something that is done once in the publisher's own window, and rewarded once. */
abstract class AccountRewardView extends LivePage {
  declare cop_role_16: CommonRoleComp
  declare cop_icon_1: PropItemComp
  declare cop_icon_2: PropItemComp
  declare img_already: DisplayObject
  declare btn_go: Button
  /** A push, the window's own end and a tap may all lead here. */
  private readonly claim = singly(async () => {
    const reply = await paidRequest(this.deed.route)
    // After a refusal the record is unchanged, so the button still offers the reward.
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards)
    // Reads the state from the record again, so the button goes only if the record says 2 by now.
    this.refresh()
    put(this.deed.claimed)
  })

  constructor(private readonly deed: Deed) {
    super()
    this.skinName = deed.skinName
  }

  override onReady(): void {
    const { seen, tapped, awards, done } = this.deed
    setGameSetValue(seen, serverNow())
    put(tapped)
    this.cop_role_16.setRoleData({ icon: 16 })
    showRewards([this.cop_icon_1, this.cop_icon_2], getConfig('awards_json', awards)?.awards)
    this.tap(this.btn_go, () => this.go())
    // The event alone proves nothing: the claim goes out only if the record stands at 1. A
    // repeated event finds the claim still running or the state already at 2.
    this.on(done, () => {
      this.refresh()
      if (this.state === DONE) void this.claim()
    })
    this.refresh()
  }

  protected refresh(): void {
    // A reply or event may come after the page was left.
    if (!this.isEnter) return
    this.img_already.visible = this.state === REWARDED
    this.btn_go.visible = this.state !== REWARDED
    this.btn_go.label = tr(this.state === DONE ? 'main@awds' : this.deed.label)
  }

  private get state(): number {
    return getUserField(this.deed.field)
  }

  /**
   * On a platform that has no such window the tap does nothing.
   */
  private go(): void {
    if (this.state === DONE) void this.claim()
    else getPlatConstant(this.deed.action)?.()
  }
}

/**
 * Proving one's name. What happens is decided in the base class; 'verify_awd_done' tells others
 * that the reward was taken.
 */
export class VerifyView extends AccountRewardView {
  constructor() {
    super({
      skinName: 'GrpShimingSkin',
      field: 'certification',
      awards: 'trueName',
      seen: 'verifytaptime',
      tapped: 'verify_tap',
      label: 'welfare@verify',
      action: 'auth',
      done: 'verify_done',
      route: 'awd.b',
      claimed: 'verify_awd_done',
    })
  }
}

/**
 * Binding an account follows the same steps, with its own field in the record and its own route.
 */
export class BindAccountView extends AccountRewardView {
  constructor() {
    super({
      skinName: 'GrpBangDingSkin',
      field: 'account',
      awards: 'bindAccount',
      seen: 'bindAccounttaptime',
      tapped: 'bindAccount_tap',
      label: 'welfare@bindAccount',
      action: 'bindAccount',
      done: 'bindAccount_done',
      route: 'awd.d',
      claimed: 'bindAccount_awd_done',
    })
  }
}
