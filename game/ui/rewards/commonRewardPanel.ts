/*
 * Shows rewards in a box and tells separately of those that were put to use or bring a companion.
 * The three ways in differ in where the box opens and what comes before it, and each opens nothing
 * for an empty list. `onReady` collects the messages and then hands the rewards to `showRewards`
 * of the base class, which reveals them cell by cell. On exit the base class sends the cells
 * flying, and the names gathered in `met` are announced.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { playSound } from '../../core/audio/sounds'
import { getItemRow } from '../../core/items/itemTables'
import { showAutoBreakTip } from '../../core/items/rewards'
import { openerPorts } from '../../core/openers/openerPorts'
import { OpenModule } from '../../core/openers/openModule'
import { inSession, isInSession } from '../../core/session/onSessionEnd'
import type { RewardEntry } from '../../core/types/records'
import { setShownInLayout } from '../../core/view/layout'
import { parseLabelHtml } from '../../core/view/richText'
import { hiddenEntries } from '../../models/role/equipPropModel'
import { ItemType } from '../../shared/itemKinds'
import type { NpcRow } from '../../shared/world/rows'
import { FlyPropItem } from '../items/flyPropItem'
import type { PropItemData } from '../items/propItemData'
import { partnerWords } from '../people/partnerPlate'
import { lockTouchFor } from '../views/touchLock'
import { RewardDisplay } from './rewardDisplay'
import * as flight from './rewardFlight'

interface RewardOptions {
  /** A picture in place of the usual title. */
  titleSource?: string
}

const rowOf = ({ propId }: PropItemData) => getItemRow(propId ?? 0)

/**
 * An item without a table row is no companion. `Number` lets `isNew` count whether it comes as 1
 * or as "1".
 */
const isCompanion = (reward: RewardEntry) =>
  rowOf(reward)?.type === ItemType.autoUseLoveItem && Number(reward.isNew) === 1

/** What the player has just won. When it closes, everything flies to where such things are kept. */
export class CommonRewardPanel extends RewardDisplay {
  static readonly motion = flight.motion
  static readonly motion1 = flight.motion1
  static readonly motionItem = flight.motionItem
  static readonly motionPreCheck = flight.motionPreCheck
  /**
   * A getter, because the flag changes while the game runs: a plain field would keep the value it
   * had when the class was loaded.
   */
  static get isExpMotionStop(): boolean {
    return flight.isExpMotionStop()
  }

  static show(
    rewards?: readonly RewardEntry[] | null,
    text = '',
    options?: RewardOptions,
  ): CommonRewardPanel | undefined {
    // The entries are written into the caller's own reward objects, before the box gets them.
    for (const reward of rewards ?? [])
      if (Object.hasOwn(reward, 'coe')) reward.entries = hiddenEntries(Number(reward.qlty))
    return rewards?.length ? UI.openBox(new CommonRewardPanel(), rewards, text, options) : undefined
  }

  /** Above dialogs. */
  static show1(rewards?: readonly RewardEntry[] | null, text = ''): CommonRewardPanel | undefined {
    return rewards?.length ? UI.openTopBox(new CommonRewardPanel(), rewards, text) : undefined
  }

  /** A new companion introduces herself first. */
  static show2(rewards?: readonly RewardEntry[] | null, text = '', done?: () => void): void {
    // `show` is both the callback of the companion's screen and the handler of its failure. If the
    // callback has run and the promise fails afterwards, this keeps a second box from opening.
    let isShown = false
    const show = inSession(() => {
      if (isShown) return
      isShown = true
      const box = rewards?.length && UI.openBox(new CommonRewardPanel(), rewards, text)
      // `done` isn't lost when there are no rewards: without a box it runs at once, otherwise it
      // is left to the box's exit.
      if (!box) done?.()
      else if (done) box.exit(done)
    })
    // Only the first companion among the rewards introduces herself, and only if the bundle
    // 'fateFind' is found. Otherwise the box opens directly.
    const companion = openerPorts.findBundle('fateFind') && rewards?.find(isCompanion)
    if (companion) OpenModule.openFateNpcGet(Number(rowOf(companion)!.value), show).catch(show)
    else show()
  }

  protected readonly fullHeight = 661
  protected readonly isChangedLast = false
  private met: string[] = []

  constructor() {
    super()
    this.name = 'CommonRewardPanel'
    this.skinName = 'CommonGetSkin'
  }

  override onReady(rewards?: readonly RewardEntry[], text = '', options?: RewardOptions): void {
    lockTouchFor(500)
    // Returns before `showRewards`, so an empty box never joins the open displays or starts a
    // reveal.
    if (!rewards?.length) {
      UI.remove(this)
      return
    }
    if (text && this.lbl_des) {
      setShownInLayout(this.lbl_des, true)
      this.lbl_des.text = text
      parseLabelHtml(this.lbl_des)
    }
    for (const reward of rewards) this.tellOf(reward)
    this.showRewards(rewards)
    playSound('normal_price_mp3')
    if (options?.titleSource) this.img_title.source = options.titleSource
    showAutoBreakTip(rewards)
  }

  override onExit(): void {
    super.onExit()
    // Taking the names out empties the list, so another exit would not announce them again.
    const met = this.met.splice(0)
    // The box may also close because the session ends; then no message is shown.
    if (isInSession()) for (const name of met) FlyPropItem.show({ custom: true, name })
  }

  /** Some things were put to use as they came. */
  private tellOf(reward: RewardEntry): void {
    const row = rowOf(reward)
    if (!row) return
    if (isCompanion(reward)) {
      // The item's `value` is the companion's key in 'npc_json'. Her message waits in `met` until
      // the box closes, unlike the ones below, which fly at once.
      const companion = getConfig<NpcRow | null>('npc_json', row.value)
      if (companion) this.met.push(tr('main@fateFindGet', partnerWords(companion)))
    }
    const tell = (name: string) => FlyPropItem.show({ custom: true, name })
    if (row.type === ItemType.token) tell('main@lingpaiTrans')
    // Independent of the token message above, so one reward can cause both. Values other than 1
    // and 2 say nothing.
    if (reward.isActive === 1) tell(tr('main@mijiTrans1', { name: row.name }))
    else if (reward.isActive === 2) tell(tr('main@mijiTrans2', { name: row.name }))
  }
}
