/*
 * Lists other games in two groups, one to be tried for a reward and one only to be opened. Tapping
 * an unfinished game to try marks it as pending and sends the player there; the time of leaving is
 * noted, and `countTry` judges the absence on return. If it was long enough, the try is counted,
 * the matching row is told to redraw and the caller's `success` runs. This state lives in the
 * module and not in the box, so a return is judged even when the box has been closed.
 */
import { ArrayCollection } from '../../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Label } from '../../../../engine/text/label'
import type { Image } from '../../../../engine/ui/image'
import { put } from '../../../../framework/runtime/events'
import { functions } from '../../../../framework/runtime/functions'
import { tooltip } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import { addItemTapListener } from '../../../core/util/disposables'
import { CommonUtils } from '../commonUtils'
import { GameSettings } from '../gameSettings'
import { followPlayer, type PromoGameEntry } from './promoGames'

interface RecommendCallbacks {
  /** The try counts. */
  success?(entry: PromoGameEntry): void
  updateTryItem?(entry: PromoGameEntry, row: ItemMoreGame): void
  updateLikeItem?(entry: PromoGameEntry, row: ItemLikeGame): void
}

const countKey = ({ gameId }: PromoGameEntry) => `recommend-game-${gameId}`

/**
 * Those of the latest `show`, shared by the rows and by `countTry`.
 */
let callbacks: RecommendCallbacks = {}
let pending: PromoGameEntry | undefined
let leftAt = 0

/**
 * Once for the run, since `followPlayer` offers no way to unsubscribe and a second registration
 * would add another pair of listeners.
 */
const followTries = functions.once(() =>
  followPlayer(countTry, () => {
    leftAt = Date.now()
  }),
)

/** Other games: some to be tried for a reward, some to be liked. */
export class RecommendGameBox extends UIComponent {
  declare tryGameList: List
  declare likeGameList: List

  constructor() {
    super()
    this.skinName = 'MoreGamesSkin'
  }

  static show(given: RecommendCallbacks = {}): RecommendGameBox {
    // Read first: without settings nothing may open.
    const lists = { tries: GameSettings.get('tryGame', []), likes: GameSettings.get('liveGame', []) }
    followTries()
    // Has to be set before the box opens, because the rows call `updateTryItem` and
    // `updateLikeItem` as they receive their data.
    callbacks = given
    return UI.openBox(RecommendGameBox, lists)
  }

  override onReady({ tries, likes }: Record<'tries' | 'likes', PromoGameEntry[]>): void {
    const { tryGameList, likeGameList } = this
    tryGameList.itemRenderer = ItemMoreGame
    likeGameList.itemRenderer = ItemLikeGame
    tryGameList.dataProvider = new ArrayCollection(tries)
    likeGameList.dataProvider = new ArrayCollection(likes)
    const open = ({ item }: { item: PromoGameEntry }) => CommonUtils.navigateToMiniProgram(item, 'like')
    this.disposeArr.push(addItemTapListener(likeGameList, open))
    this.tap('closeBtn', () => UI.remove(this))
  }
}

class ItemMoreGame extends Item {
  declare icon: Image
  declare iconMask: DisplayObject
  declare nameLabel: Label
  declare awardNumLabel: Label

  override onReady(): void {
    this.tap('btn1', this.open, this)
    this.tap('btn2', this.open, this)
    // The event goes to every row, so each compares the id with its own.
    this.on('refresh_moregame_item', (gameId) => {
      if (gameId === this.data?.gameId) this.showState()
    })
  }

  override onDataUpdate(entry: PromoGameEntry | null): void {
    if (!entry) return
    this.icon.source = entry.icon
    this.icon.mask = this.iconMask
    this.nameLabel.text = entry.name
    this.awardNumLabel.text = String(entry.awards?.[0]?.num ?? '')
    this.showState()
    callbacks.updateTryItem?.(entry, this)
  }

  private get isComplete(): boolean {
    return GameSettings.getCurrentNum(countKey(this.data)) > 0
  }

  private showState(): void {
    this.currentState = this.isComplete ? 'complete' : 'unfinished'
  }

  private open(): void {
    // A finished game can still be opened, but without being pending it brings nothing on return.
    if (!this.isComplete) pending = this.data
    CommonUtils.navigateToMiniProgram(this.data, 'try')
  }
}

class ItemLikeGame extends Item {
  declare img: Image
  declare iconMask: DisplayObject
  declare nameLabel: Label

  override onDataUpdate(entry: PromoGameEntry | null): void {
    if (!entry) return
    this.img.source = entry.icon
    this.img.mask = this.iconMask
    this.nameLabel.text = entry.name
    callbacks.updateLikeItem?.(entry, this)
  }
}

/** The player is back; only who stayed away long enough has tried the game. */
function countTry(): void {
  const entry = pending
  if (!entry) return
  // Cleared before judging, so one visit is judged once. After too short a stay the player has to
  // open the game from the list again.
  pending = undefined
  // With a `playTime` of "30", 10 seconds away bring the hint and exactly 30 count. A missing or
  // unreadable `playTime` becomes 0, so any absence is enough.
  if ((Date.now() - leftAt) / 1000 < (Number.parseInt(String(entry.playTime), 10) || 0)) {
    tooltip('请完整体验游戏')
    return
  }
  // The count comes before the event, because the row reads it to decide between 'complete' and
  // 'unfinished'.
  GameSettings.updateLeftNum(countKey(entry))
  put('refresh_moregame_item', entry.gameId)
  callbacks.success?.(entry)
}
