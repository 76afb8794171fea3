/*
 * Fills the box that follows a fight. `onReady` tells victory from defeat, sets the state of the
 * skin and plays the movie; for a victory `showVictory` fills the lists and, 200 ms later,
 * `showEffect` hands them to a `RewardReveal`, whose `done` runs the callback left by
 * `finishEffectCall`. The skin state and `noTranEffect` are set while the lists are filled and
 * read again by `showEffect`, so the filling has to come first. Taps on a ranked guild take a path
 * of their own, through `reqDetail` to a detail view.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { crossRequest } from '../../boot/session/crossServer'
import { playSound } from '../../core/audio/sounds'
import { kindOf } from '../../core/fight/fightKinds'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { showAutoBreakTip, sortByQuality } from '../../core/items/rewards'
import { isReply, serverRequest } from '../../core/net/requests'
import { getSectName } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { addItemTapListener } from '../../core/util/disposables'
import { setShownInLayout } from '../../core/view/layout'
import { escapeMarkup, setForeignText, setHtmlText } from '../../core/view/richText'
import { type DamageRank, type FightAward, FightType } from '../../shared/fight'
import { ItemType } from '../../shared/itemKinds'
import { CRPPropItem } from '../../ui/items/crpPropItem'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { PropItem } from '../../ui/items/propItem'
import { rewardCells } from '../../ui/rewards/rewardCells'
import { RewardReveal } from '../../ui/rewards/rewardReveal'
import { setListData } from '../../ui/widgets/listData'
import type { CrossMissionDelegate } from '../../world/delegates/crossMissionDelegate'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { Fighter, FightOver, HurtRanks, RebornOffer } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { GuildScoreDetailView } from './guildScoreDetail'
import { HurtRankKind, type RankingParts, showRanking } from './hurtRanks'
import { showShortcuts } from './loseShortcuts'
import { type PartingWords, ResultBox } from './resultBox'

const columns = 4
/** Where the fallen get up again without leaving. */
const stayed = ['palace_', 'crossPalace_']
/** Places that are closed, not left. */
const closed = [...stayed, 'guildBattle_', 'dailyFb_', 'guildFb_', 'heroLand_']

/** What the box of a defeat says about its end. */
export function partingWords(sceneId = ''): PartingWords {
  // Compares beginnings, so 'palace_3' counts as 'palace_'. That scene gets both closing texts,
  // 'guildFb_3' gets `main@close` with `main@autoQuitTip`, and an empty id matches no place.
  const isOneOf = (places: string[]) => places.some((start) => sceneId.startsWith(start))
  return {
    back: isOneOf(closed) ? 'main@close' : 'main@rebornTip2',
    tip: isOneOf(stayed) ? 'main@autoCloseTip' : 'main@autoQuitTip',
  }
}

/** What a won fight brought, and to whom the boss belonged; or a defeat, with the ways to grow stronger. */
export class FightResultPanel extends ResultBox {
  declare grp_resultEffectContainer: Group
  declare list_reward: List
  declare list_reward_guishu?: List
  declare list_lose?: List
  declare scr: Group
  declare grp_tip?: Group
  declare lbl_itemLack?: Label
  declare cop_head?: FightHeadBase
  declare lbl_guildname?: Label
  declare lbl_null?: Label
  declare lbl_shoututip?: Label
  declare lbl_guishuzhe?: Label
  declare lbl_ewai?: Label

  /** The owner's awards are somebody else's. */
  noTranEffect = false
  /**
   * Made at the first reply and filled again for each later guild.
   */
  private detail: GuildScoreDetailView | null = null
  private reveal: RewardReveal | null = null
  private finished: (() => void) | null = null

  constructor(skin = 'CommonJiesuanSkin') {
    super(skin)
  }

  override onReady(
    over: Partial<FightOver> = {},
    owner?: Fighter | null,
    delegate?: FightDelegate | null,
    canReborn = false,
    offer: RebornOffer | null = null,
    ranks: HurtRanks | null = null,
    autoQuit = false,
  ): void {
    super.onReady()
    // A ranking makes it a victory even where `isWin` finds neither awards nor a refusal.
    const isWon = this.isWin(over) || !!ranks
    if (isWon) this.showVictory(over, owner, delegate, ranks)
    else {
      this.currentState = 'lose'
      if (this.list_lose) showShortcuts(this.list_lose)
      playSound('normal_lose_mp3')
      // An offer is passed on only if the player may use it; otherwise the box gets null in its
      // place.
      this.offerReturn(canReborn ? offer : null, autoQuit, partingWords(over.sceneId))
    }
    const movie = `fight_${isWon ? 'win' : 'lose'}_1_ske_json`
    this.playOutcome(movie, this.grp_resultEffectContainer, 0, isWon ? 130 : 180)
  }

  isWin({ awds, phyFail = 0, difSid }: Partial<FightOver>): boolean {
    // Refused awards count as won too, because `showVictory` is what gives the reason. Empty
    // `awds` with no refusal counts as lost.
    return !!awds?.length || phyFail >= 1 || !!difSid
  }

  /** Once, when all awards have shown. */
  finishEffectCall(callback: () => void): void {
    // Read only when the reveal is done, so it may be set after `onReady`. A second callback
    // replaces the first.
    this.finished = callback
  }

  getAwdItemWidth(): number {
    return 149
  }

  getAwdhorizontalGap(): number {
    return this.currentState === 'win' ? 27 : 29
  }

  protected override onAreaTap(): void {
    // While awards are still being revealed, a tap only ends that; the next one reaches the box
    // itself.
    if (this.reveal?.isOn) this.reveal.dispose()
    else super.onAreaTap()
  }

  override onExit(): void {
    this.reveal?.dispose()
    super.onExit()
  }

  private showVictory(
    over: Partial<FightOver>,
    owner?: Fighter | null,
    delegate?: FightDelegate | null,
    ranks?: HurtRanks | null,
  ): void {
    const { awds = [], ownerAwds = [], phyFail = 0, difSid } = over
    // Set before the lists are filled, because the gap between cells depends on it. Ranks without
    // an owner give plain 'win', and no ranking is filled in.
    this.currentState = owner ? (ranks ? 'win_boss_rank' : 'win_boss') : 'win'
    if (owner) this.showOwner(owner, ownerAwds, over)
    if (owner && ranks) this.showRanks(ranks, delegate)
    this.showSect(owner, delegate)
    // The reason and the award list exclude each other: one is shown in the layout and the other
    // taken out.
    const isRefused = phyFail >= 1 || !!difSid
    if (this.grp_tip) setShownInLayout(this.grp_tip, isRefused)
    if (isRefused && this.lbl_itemLack) this.lbl_itemLack.text = refusal(over, delegate)
    setShownInLayout(this.scr, !isRefused)
    this.showAwards(isRefused ? [] : awds)
    const isToken = ({ propId }: FightAward) => getItemRow(propId)?.type === ItemType.token
    // One notice for each entry, whatever its `num`, and for the owner's tokens as well as the
    // player's.
    for (const _ of [...awds, ...ownerAwds].filter(isToken))
      FlyPropItem.show({ custom: true, name: 'main@lingpaiTrans' })
    showAutoBreakTip(awds)
    playSound('normal_win_mp3')
    // Until then `reveal` is null, and a tap goes straight to the base class.
    void this.delayFun(() => this.showEffect(), 200)
  }

  private showAwards(awards: readonly FightAward[]): void {
    const { list_reward: list, scr } = this
    // Works on copies, so that fields set on a cell's data do not end up in the reply, which is
    // read again further on.
    const cells = sortByQuality(
      rewardCells(
        awards.map((award) => ({ ...award })),
        true,
      ) as FightAward[],
    )
    list.itemRenderer = CRPPropItem
    // Without it each award has a cell of its own, even one that is scrolled out of view.
    list.useVirtualLayout = false
    setListData(list, cells, { maxNum: columns, donotReset: true })
    const shown = Math.min(cells.length, columns)
    // Fits the width to the cells so that a short row can be centred: three in state 'win' take 3
    // * 149 + 2 * 27 = 501, and five are cut to four, 677. With no cells the formula would give
    // -27, so the width then stays as it is.
    if (shown) scr.width = shown * this.getAwdItemWidth() + (shown - 1) * this.getAwdhorizontalGap()
  }

  private showOwner(
    owner: Fighter,
    awards: readonly FightAward[],
    { phyFail = 0, fightType }: Partial<FightOver>,
  ): void {
    const { list_reward_guishu: list, lbl_guildname: guild, lbl_null: none, cop_head: head } = this
    // Compared with undefined, not tested for truth, so that a type of 0 would be looked up as
    // well.
    const isGuilds = fightType !== undefined && kindOf(fightType).bossOwner === 'guild'
    // `hideArm` goes on a copy; the fighter that was handed in stays unchanged.
    head?.setUserInfo(isGuilds ? { ...owner, hideArm: true } : owner)
    if (isGuilds && this.lbl_guishuzhe) this.lbl_guishuzhe.text = tr('main@guildOwner')
    if (guild) {
      setShownInLayout(guild, isGuilds)
      setForeignText(guild, owner.guildName || tr('main@none'))
    }
    const { uId, guildId } = getUserField()
    // Without the test of `guildId`, a player and an owner who both lack a guild could pass for
    // members of the same one.
    const isOurs = owner.uId === uId || (!!guildId && owner.guild === guildId)
    this.noTranEffect = !isOurs
    // A refusal empties this list only if the awards would have been the player's; what a stranger
    // got is shown regardless.
    const shown = isOurs && phyFail >= 1 ? [] : awards
    if (none) none.visible = !shown.length
    if (!list) return
    list.itemRenderer = isOurs ? CRPPropItem : PropItem
    list.useVirtualLayout = false
    // Takes off what an award was changed into, so a stranger's shows as it was won. The player's
    // own keep these fields for the reveal.
    const plain = ({ toId, toNum, tranNum, ...award }: FightAward): FightAward => award
    setListData(list, sortByQuality(shown.map((award) => (isOurs ? { ...award } : plain(award)))), {
      maxNum: columns,
      donotReset: true,
    })
  }

  private showRanks(ranks: HurtRanks, delegate?: FightDelegate | null): void {
    const parts = this as unknown as RankingParts
    showRanking(parts, ranks, !!delegate?.isCross())
    // Only guilds have members to list, so the rows of other rankings get no listener.
    if (ranks.type !== HurtRankKind.guild || !delegate) return
    const { list_hurtRank: list, comp_my } = parts
    this.disposeArr.push(
      addItemTapListener(list, ({ item }) => this.reqDetail(item.rank as DamageRank, delegate), this),
    )
    // The player's own guild has a separate row outside the list, which is there to tap only if
    // the ranking names it.
    if (ranks.self) this.tap(comp_my, () => this.reqDetail(ranks.self!, delegate))
  }

  /** Who of a guild has done how much. */
  async reqDetail(guild: DamageRank, delegate: FightDelegate): Promise<void> {
    const reply = delegate.isCross()
      ? await crossRequest(...crossDetail(delegate, guild))
      : await serverRequest('lge.c', { cId: delegate.cId, guild: guild.id })
    // The box may have been closed while the request was under way; nothing must be added to it
    // then.
    if (!isReply(reply) || !this.isEnter) return
    this.detail ??= this.addChild(new GuildScoreDetailView())
    this.detail.fill(guild, reply.l)
  }

  /** Where sects fight for the first place of their disciples, whoever takes it is named. */
  private showSect(owner?: Fighter | null, delegate?: FightDelegate | null): void {
    const { lbl_shoututip: tip, lbl_guishuzhe, lbl_ewai } = this
    // The texts below name the owner, so a fight of this type without one is treated like any
    // other.
    const isSectFight = !!owner && delegate?.fightType() === FightType.group
    if (tip) setShownInLayout(tip, isSectFight)
    if (!isSectFight || !tip) return
    if (lbl_guishuzhe) lbl_guishuzhe.text = tr('main@broGuiShu')
    if (lbl_ewai) lbl_ewai.text = tr('main@broGuiShuAwd')
    // The name is escaped because `setHtmlText` reads markup, and a player's name could contain
    // some.
    const names = { 0: escapeMarkup(owner.name ?? ''), 1: getSectName(delegate.groupId) }
    setHtmlText(tip, tr(owner.sex === 2 ? 'main@beSister' : 'main@beBro', names))
  }

  private showEffect(): void {
    const { list_reward, list_reward_guishu: owners } = this
    // The owner's list joins in only if it was filled, which state 'win' rules out, and if its
    // awards are the player's.
    const lists =
      owners && this.currentState !== 'win' && !this.noTranEffect ? [list_reward, owners] : [list_reward]
    const done = () => {
      const { finished } = this
      // Cleared before the call, so that a callback may register another without losing it, and
      // none runs twice.
      this.finished = null
      finished?.()
    }
    this.reveal = new RewardReveal(lists, { done })
    this.reveal.start()
  }
}

/** Cross servers know their scenes by more than a number. */
function crossDetail(delegate: FightDelegate, { id }: DamageRank): Parameters<typeof crossRequest<'ctr.gr'>> {
  // The cast holds only for delegates whose `isCross()` is true, which `reqDetail` checks before
  // it calls this. The same values address the server and go into the request.
  const target = (delegate as CrossMissionDelegate).params()
  return [target, 'ctr.gr', { ...target, guild: id }]
}

/** Why there is nothing. */
function refusal({ difSid, phyFail }: Partial<FightOver>, delegate?: FightDelegate | null): string {
  // Comes first, so a `difSid` of 1 outweighs whatever `phyFail` says. A `phyFail` of 2, or a
  // missing delegate, ends in the general text of the next line.
  if (difSid === 1) return tr('main@noOwnerSid')
  if (phyFail !== 1 || !delegate) return tr('main@fightRwdRefuse')
  if (delegate.fightType() === FightType.group) {
    const name = tr(getConfig<string>('group_json', `${delegate.groupId}.group`, ''))
    return tr('main@groupNoAwd', { 0: name })
  }
  const cost = delegate.costId()
  // The cost is either a text key, which is translated, or the id of an item, whose name is looked
  // up.
  return tr('main@itemLack', { name: typeof cost === 'string' ? tr(cost) : PropModel.getName(cost) })
}

/** A won fight that brought nothing. */
export class FightResultEmptyPanel extends ResultBox {
  declare grp_resultEffectContainer: Group

  constructor() {
    // Shares its skin with the full box and differs by the state 'win_null', which needs no lists
    // to be filled.
    super('CommonJiesuanSkin')
  }

  override onReady(): void {
    super.onReady()
    this.currentState = 'win_null'
    playSound('normal_win_mp3')
    this.playOutcome('fight_win_1_ske_json', this.grp_resultEffectContainer, 0, 130)
  }
}
