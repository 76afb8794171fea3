import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { display } from '../../../framework/runtime/display'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { cachedRequest, isReply, merged, singly, socketRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { isInFriendList, isSelf } from '../../core/player/players'
import { isBlacklisted, prepareChat } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { setShownInLayout } from '../../core/view/layout'
import { ChatProxy } from '../../models/chat/chatProxy'
import { FunKey } from '../../shared/funKey'
import { UIOpen } from '../views/uiOpen'
import { tellSuccess } from '../widgets/tellSuccess'

/** A player who was tapped: a fighter or a row of a list. */
export interface LookedAt {
  uId: number
  name?: string
  /** His server, where it may be another one. */
  sId?: number
}

/** How much room a card needs to the right of and below what was tapped. */
const room = { width: 400, height: 600 }
const beside = 60

/**
 * What can be done with another player, beside what was tapped. The mode says where that was: "look" in a scene, "req" in a
 * list of strangers, else the tab of the friends' screen.
 */
export class CommonLookBox extends UIComponent {
  declare detail: Group
  declare btn_look: Button
  declare btn_chat: Button
  declare btn_add: Button
  declare btn_delete: Button
  declare btn_add_blacklist: Button
  declare btn_delete_blacklist: Button
  declare btn_report: Button

  private player!: LookedAt

  static async show(player: LookedAt | null | undefined, mode: string, anchor: DisplayObject): Promise<void> {
    if (!player) {
      console.log('用户数据不存在:', anchor)
      return
    }
    const isKnown = await knowRelations()
    // What was tapped may be gone by now, or a second tap have come first.
    if (isKnown && anchor.stage && !UI.hasUIComponent(CommonLookBox))
      UIOpen.openBox(new CommonLookBox(), player, mode, anchor)
  }

  constructor() {
    super()
    this.skinName = 'CommonlookSkin'
  }

  override onReady(player: LookedAt, mode: string, anchor: DisplayObject): void {
    this.player = player
    this.offer(mode)
    this.place(mode, anchor)
    const { uId } = player
    this.tap(this.btn_look, () => {
      UI.remove(this)
      void OpenModule.openMyInfo(uId)
    })
    this.tap(this.btn_chat, this.chat, this)
    this.tap(this.btn_add, this.add, this)
    this.tap(this.btn_delete, () => this.ask('f.g', { fIds: [uId] }))
    this.tap(this.btn_add_blacklist, () => this.ask('f.h', { fId: uId }, 'main@blackReq'))
    this.tap(this.btn_delete_blacklist, () => this.ask('f.i', { fIds: [uId] }, 'main@remove'))
  }

  private offer(mode: string): void {
    const { uId, sId } = this.player
    const isNear = !sId || sId === getUserField('sId')
    const [isFriend, isBlocked] = [isInFriendList(uId), isBlacklisted(uId)]
    const isOpen = FunUnlockManager.i.isOpen(FunKey.friend)
    const isScene = mode === 'look'
    const isStranger = isNear && !isFriend
    setShownInLayout(this.btn_chat, isFriend)
    setShownInLayout(
      this.btn_add,
      isStranger && (isScene ? isOpen : mode !== 'friend' && mode !== 'blacklist'),
    )
    setShownInLayout(this.btn_delete, isScene ? isOpen && isNear && isFriend : mode === 'friend')
    setShownInLayout(this.btn_add_blacklist, isNear && !isBlocked && mode !== 'blacklist')
    setShownInLayout(this.btn_delete_blacklist, isBlocked || mode === 'blacklist')
    setShownInLayout(this.btn_report, false)
  }

  private place(mode: string, anchor: DisplayObject): void {
    const place = anchor.toGlobal(0, 0)
    if (mode !== 'req') {
      place.x = Math.min(place.x, display.stageW - room.width)
      place.y = Math.min(place.y, display.stageH - room.height)
    }
    const { x, y } = this.toLocal(place.x, place.y)
    this.detail.x = x + beside
    this.detail.y = y + beside
  }

  private async chat(): Promise<void> {
    const { uId, name = '' } = this.player
    UI.remove(this)
    if (await ChatProxy.INSTANCE.setAsCurrentTalk({ uId, name })) void OpenModule.openChat('FRIEND')
  }

  private add(): void {
    const { uId } = this.player
    if (isBlacklisted(uId)) tooltipTR('main@inBlack')
    else if (isSelf(uId)) tooltipTR('main@CanNotSelf')
    else this.ask('f.e', { fId: uId }, 'main@friendReq')
  }

  private readonly ask = singly(async (route: string, p: Record<string, unknown>, success?: string) => {
    if (!isReply(await socketRequest(route, p))) return
    UI.remove(this)
    if (success) tellSuccess(success)
  })
}

/** What can be done with others depends on who they are to the player. */
export const knowRelations = (): Promise<boolean> => merged('CommonLookBox', loadRelations)

/** Whose friend, enemy and blocker the player is. */
async function loadRelations(): Promise<boolean> {
  try {
    await cachedRequest('f.a', 'Friend.getList')
    await cachedRequest('uem.c', 'Enemy.getList')
    await prepareChat()
    return cache.has('Friend.getBlackList')
  } catch (error) {
    errorHandler(error)
    return false
  }
}
