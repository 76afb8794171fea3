/*
 * Openers for features that need a decision before or after loading: which pictures, whose data,
 * which view of the bundle. They usually pass their needs to openFeature, wait for the bundle and
 * then show a view from it. Some first call bundleLoader and ignore its result, since it throws
 * when the feature is missing; whatever touches the cache, the session or the bus has to follow
 * that call. The guild's opener may end in a bus event instead of a view.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { funOpen } from '../gates/funOpen'
import { isReply, socketRequest } from '../net/requests'
import { getUserField } from '../player/userField'
import { ModuleClickEvent } from '../report/statEvents'
import { statClick } from '../report/statReport'
import { screens } from '../session/screens'
import { setSessionValue } from '../session/sessionValues'
import { loadPictures } from '../util/loadPictures'
import { type Bundles, bundleLoader, openFeature } from './bundles'
import { whileLoading } from './loading'
import { martialArtPictures, privilegePictures, travelPictures } from './pictureGroups'
import { ECookMainType, RechargeTabType } from './viewTypes'

/**
 * An array comes in two forms: [guild id, unused, "rank", type] for the page of a ranked guild, or
 * an object such as { type: "boss", bossID: 31 } as its first element.
 */
export type GuildPlace = 'shop' | 'build' | 'boss' | unknown[] | undefined

/**
 * Keeps ModuleOpener from recording the feature and from taking the quick way, so the loading view
 * is requested at each opening within a session.
 */
const noRecord = true

/** Features whose way in depends on the player or the moment. What changes anything comes after the bundle is found. */
export const placeOpeners = {
  async openWuxue(): Promise<void> {
    // The picture group below is built while the arguments are put together, before openFeature
    // could report a missing bundle, so the check has to stand here.
    bundleLoader('newWuxue')
    const { NewWuxuePanel } = await openFeature({
      bundle: 'newWuxue',
      name: 'wuxue',
      locale: 'wuxue',
      theme: 'wuxue',
      noRecord,
      resGroup: martialArtPictures(),
    })
    NewWuxuePanel.show()
  },

  async openFateFind(): Promise<void> {
    bundleLoader('fateFind')
    const { FateFindPanel } = await openFeature({
      bundle: 'fateFind',
      theme: 'fateFind',
      noRecord,
      resGroup: travelPictures(),
    })
    FateFindPanel.show()
    // Counted after the view was shown, so a failed load is not reported as a visit.
    statClick(ModuleClickEvent.youli)
  },

  /** One of the two privilege cards, "tq1" and "tq2". */
  async openTequanPush(kind: string): Promise<void> {
    bundleLoader('tequanPush')
    const { TequanPushView } = await openFeature({
      bundle: 'tequanPush',
      theme: 'recharge',
      noRecord,
      resGroup: privilegePictures(kind),
    })
    await TequanPushView.show(kind)
  },

  /** The page of a player. One whose record the caller has need not be asked for. */
  async openMyInfo(playerId: number = getUserField('uId'), record?: object | null): Promise<void> {
    bundleLoader('info')
    const block = 'Player.getInfo'
    // Stored before loading starts, so the record is in place when the panel is shown, just as a
    // fetched one would be.
    if (record) cache.set(block, record)
    // The server is asked for the player's own page with null in place of his id.
    const fId = playerId === getUserField('uId') ? null : playerId
    // All players share one cache key, so the block counts as invalid every time; otherwise the
    // page of player 7 could show whoever was looked at before. With a record at hand no request
    // is made.
    const { OtherPersonPanel } = await openFeature({
      bundle: 'info',
      resGroup: 'info&role',
      theme: 'info',
      noRecord,
      getInfo: record ? undefined : { route: 'f.b', cache: block, p: { fId }, invalid: () => true },
    })
    OtherPersonPanel.show(playerId)
  },

  /** Where a role that there is already gets another face. */
  async openFace(options: ConstructorParameters<Bundles['create']['AvatarScene']>[0]): Promise<void> {
    const { AvatarScene } = await openFeature({
      bundle: 'create',
      locale: 'create',
      theme: 'create',
      resGroup: 'create',
      noRecord,
    })
    // The pictures are needed just for this box and are released when it closes. The event
    // follows, so that views showing the player's face can take up the new one.
    screens.openBox(new AvatarScene(options, 'box')).exit(() => {
      resources.destroy('create')
      put('fight_myinfo_change')
    })
  },

  async openNewJinLan(place?: GuildPlace): Promise<void> {
    const { JinlanBaokuPanel, JinLanBuildView, JinLanDetailView } = await openFeature({
      bundle: 'newjinlan',
      name: 'jinlan',
      resGroup: 'jinlan',
      theme: 'jinlanpu',
      locale: 'jinlan',
    })
    if (place === 'shop') JinlanBaokuPanel.show()
    else if (place === 'build') JinLanBuildView.show1()
    else if (Array.isArray(place) && place[2] === 'rank') {
      // From [7, false, "rank", 2] come gId 7 and type 2. Without a type the field is left out of
      // the request, and a reply that isReply rejects opens nothing.
      const [gId, , , type] = place
      const reply = await socketRequest('lg.j', type ? { gId, type } : { gId })
      if (isReply(reply)) JinLanDetailView.show(reply.i, false)
    } else openGuildHall(place)
  },

  async openCook(tab?: ECookMainType): Promise<void> {
    const { CookMainPanel } = await openFeature({
      bundle: 'cook',
      locale: 'cook',
      theme: 'cook',
    })
    // A second wait, because the pictures depend on the tab: the main tab takes "cook", any other,
    // and also no tab, takes "banquet".
    await whileLoading(loadPictures(tab === ECookMainType.COOKING_MAIN ? 'cook' : 'banquet'))
    CookMainPanel.show(tab)
  },

  async openRecharge(tab = RechargeTabType.GC): Promise<void> {
    // Asked before loading, so a closed recharge costs a tip and no download.
    if (!funOpen.isOpen('rechargeOnoff')) {
      screens.tooltip(tr('main@kickUserTip'))
      return
    }
    const { RechargePanel } = await openFeature({
      bundle: 'recharge',
      resGroup: 'recharge',
      theme: 'recharge',
      noRecord,
    })
    await RechargePanel.show(tab)
  },

  async openVIP(): Promise<void> {
    bundleLoader('vip')
    // Comes after the check, so a missing feature does not block the player's touch.
    screens.lockTouchBriefly()
    const { VipView } = await openFeature({ bundle: 'vip' })
    VipView.show()
  },

  /** The home shell opens no second one while the session value stands. */
  async openTimePushGift(flag = false): Promise<void> {
    bundleLoader('timepush')
    setSessionValue('timePush_load', 1)
    // Cleared on success as well as on failure, and before the view is shown: the value covers the
    // loading alone. Without the reset after a failure no further attempt would be made.
    const opening = openFeature({ bundle: 'timepush' }).finally(() => setSessionValue('timePush_load', 0))
    const { TimePushGiftView } = await opening
    await TimePushGiftView.show(flag)
  },

  async openGroupMap(): Promise<void> {
    bundleLoader('groupMap')
    // Sent before the bundle is loaded, so listeners hear of the entry even if the loading fails
    // afterwards.
    put('enter_groupMap')
    const { GroupMapScene } = await openFeature({ bundle: 'groupMap', resGroup: 'groupMap', noRecord })
    GroupMapScene.show()
  },
}

/** The hall may be opened with a boss of its list chosen; 1 stands for the list itself. */
function openGuildHall(place: GuildPlace): void {
  // For a plain word or no place at all this stays undefined, and the session value is then left
  // as it was.
  const first = Array.isArray(place)
    ? (place[0] as { type?: string; bossID?: number } | undefined)
    : undefined
  // The value is set before the event goes out, so whoever answers "guild.open" can already read
  // it. "boss" sets 1, while [{ type: "boss", bossID: 31 }] sets 31.
  if (place === 'boss') setSessionValue('gOpenBossList_tiaozhan', 1)
  else if (first?.type === 'boss') setSessionValue('gOpenBossList_tiaozhan', first.bossID)
  put('guild.open', place)
}
