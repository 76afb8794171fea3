/*
 * Loads the friends and, if asked, the guild's members, then lists those who may be called to a
 * scene or chosen as cook. Control goes from show, which fills the cache, to onReady, which picks
 * the tab, and on to userChange, which rebuilds the list at each change. The scene, tab and chosen
 * cook are static, because the rows read and write them without holding the box; they therefore
 * describe one box at a time.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { BitmapLabel, Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { isReply, keepBlock, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { setGGotoEnabled } from '../../ui/gotoPointer/gotoPointer'
import { withLoading } from '../../ui/loading/withLoading'
import type { FriendRecord } from '../../ui/people/friendRows'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { standingIn } from '../delegates/standingIn'
import { FriendInviteItem } from './friendInviteItem'
import { calledUntil, noteCall, whoMayCome } from './invitations'

/**
 * Registers the names with the typed event bus; this has no effect at run time.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A player was called, or all that the box lists. */
    friend_invite_update: true
    friend_invite_all: true
    /** Somebody came to the scene, or left it. */
    invite_user_change: true
  }
}

type Filter = (player: FriendRecord) => boolean

/**
 * The values double as tab indexes and, plus one, as endings of text keys: guild is 1 and reads
 * main@inviteTitle2. Their order must match the tabs built in onReady.
 */
export enum InviteTab {
  friends,
  guild,
}

const friends = 'Friend.getList'
const members = 'GuildMember.getList'
const listOf = (key: string) => cache.get<FriendRecord[]>(key, 'l') ?? []

/** Calls friends or members of the guild to where the player stands, or chooses the one who is to cook with him. */
export class FriendInvitePanel extends UIComponent {
  /** Where to, and what else the caller gave. */
  static scene = ''
  static args: unknown[] = []
  /**
   * Follows the selected tab; the rows and byPresence read it here.
   */
  static tab = InviteTab.friends
  /** The cook who was chosen, and whether he is a friend. */
  static friendData: FriendRecord | null = null
  static isFriend: boolean | null = null

  declare lbl_title: BitmapLabel
  declare lbl_desc: Label
  declare tab: TabBar
  declare list: List
  declare grp_empty: Group
  declare btn_invite_all: Button

  private accepts: Filter = () => true

  /**
   * Both lists must be in the cache before the box opens, since onReady decides by them which tab
   * to show. With guild 0 no members are asked for.
   */
  static async show(
    scene: string,
    guild = 0,
    filter?: Filter,
    ...args: unknown[]
  ): Promise<FriendInvitePanel> {
    const [known, fellows] = await withLoading([
      socketRequest('f.a'),
      guild > 0 ? socketRequest('lg.f') : Promise.resolve(null),
    ])
    // Without an answer, friends kept from an earlier time are still shown.
    if (isReply(known)) keepBlock(friends, known, 'f.a')
    if (isReply(fellows)) keepBlock(members, fellows, 'lg.f')
    else cache.reset(members)
    const box = UIOpen.openBox(new FriendInvitePanel(), scene, filter, ...args)
    box.exit(() => setGGotoEnabled(true))
    return box
  }

  constructor() {
    super()
    // The rows close the box by this name.
    this.name = 'FriendInvitePanel'
    this.skinName = 'PanelFriendSkin'
    this.currentState = 'invite'
  }

  override onReady(scene: string, filter?: Filter, ...args: unknown[]): void {
    // Clears the last choice too, so whoever reads friendData after the box closes finds null
    // unless a cook was chosen this time.
    Object.assign(FriendInvitePanel, { scene, args, friendData: null, isFriend: null })
    if (filter) this.accepts = filter
    this.list.itemRenderer = FriendInviteItem
    this.tab.dataProvider = new ArrayCollection(
      [tr('main@inviteTab1'), tr('main@module13')].map((label) => ({ label })),
    )
    const hasMembers = cache.has(members)
    const isCook = scene.includes('cook')
    const onlyGuild = /tomb_|crossTomb_/.test(scene)
    // 'tomb_3' always means the guild, 'cook' goes by whether the player has a guild, and others
    // such as 'main_401' by whether members were loaded.
    const isGuild = onlyGuild || (isCook ? !!getUserField('guildId') : hasMembers)
    this.tab.selectedIndex = FriendInvitePanel.tab = isGuild ? InviteTab.guild : InviteTab.friends
    setShownInLayout(this.tab, hasMembers && !onlyGuild)
    // A cook is one person, chosen by his row, so there is nothing to send to all.
    this.btn_invite_all.visible = !isCook
    this.tap('btn_invite_all', this.onInvite, this)
    for (const event of ['invite_user_change', 'friend_invite_all'] as const)
      this.on(event, this.userChange, this)
    // The first filling of the list comes from callLaterTwice; nothing above fills it. All three
    // end with the box.
    this.disposeArr.push(
      cache.onChange(friends, this.userChange, this),
      addDisposableListener(this.tab, Event.CHANGE, this.userChange, this),
      callLaterTwice(this.userChange, this),
    )
  }

  userChange(): void {
    const tab = this.tab.selectedIndex as InviteTab
    // Set before candidates runs, because byPresence sorts by the rules of this tab.
    FriendInvitePanel.tab = tab
    const number = tab + 1
    this.lbl_title.text = tr(`main@inviteTitle${number}`)
    const isCook = FriendInvitePanel.scene.includes('cook')
    this.lbl_desc.text = tr(isCook ? 'main@inviteDesCook' : `main@inviteDes${number}`)
    const people = this.candidates(listOf(tab === InviteTab.friends ? friends : members))
    // Undefined leaves list and notice untouched, whereas an empty array clears the list and shows
    // the notice.
    if (!people) return
    setListData(this.list, people)
    this.grp_empty.visible = !people.length
  }

  /** Calls all who are listed; only those who were not called lately count as called again. */
  async onInvite(): Promise<void> {
    const fIds = (((this.list.dataProvider as ArrayCollection | null)?.source as FriendRecord[]) ?? []).map(
      ({ uId }) => uId,
    )
    const { tab, scene } = FriendInvitePanel
    // One free person is enough to send the whole list: with 2 resting and 3 free, the request
    // carries 2,3 but only 3 is noted anew. With nobody free there is a tip and no request.
    const free = fIds.filter((uId) => !calledUntil(uId))
    if (!free.length) {
      tooltipTR(`main@inviteDes${tab + 1}`)
      return
    }
    free.forEach(noteCall)
    if (!isReply(await socketRequest('f.p', { fIds, scene }))) return
    tellSuccess(tab === InviteTab.friends ? 'main@invited' : 'main@invitedAll')
    // Makes every row refresh its button, and this box, which listens as well, rebuild its list.
    put('friend_invite_all')
  }

  /** Nothing when nobody knows who may come: the list stays as it was. */
  private candidates(people: FriendRecord[]): FriendRecord[] | undefined {
    // A cook scene is settled before anything asks where the player stands, so neither a current
    // scene nor whoMayCome is needed for it.
    if (FriendInvitePanel.scene.includes('cook')) return byPresence(people.filter(this.accepts))
    const here = standingIn()
    if (!here) return undefined
    const mayCome = whoMayCome(here)
    if (!mayCome) {
      // The scene itself would not fit into a report.
      void uploadLog(`FriendInvite conf:${here.cId} fight:${here.fightType()}`)
      return undefined
    }
    return people.filter((player) => mayCome(player) && this.accepts(player))
  }
}

/** Friends by when they were seen last, those nobody knows it of first; members who play come first. */
function byPresence(people: FriendRecord[]): FriendRecord[] {
  // A larger number stands nearer the top. For friends a missing or zero acTime counts as
  // infinite; for members online 1 does, and any other value is compared as it is, so 1 comes
  // before 500 and 500 before 400.
  const seen = ({ online, acTime }: FriendRecord) =>
    FriendInvitePanel.tab === InviteTab.friends
      ? acTime || Number.POSITIVE_INFINITY
      : online === 1
        ? Number.POSITIVE_INFINITY
        : online
  // Equal values are caught first because Infinity - Infinity is NaN, which is no order; returning
  // 0 keeps such people in the order they came in.
  return people.toSorted((a, b) => (seen(a) === seen(b) ? 0 : seen(b) - seen(a)))
}
