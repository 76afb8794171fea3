/*
 * Shows the viewer's own page: what PlayerPage draws, a header that follows changes, and buttons
 * for face, title, server choice, codes, settings, notices and account. The header is filled from
 * the live user fields, while the rest comes from the cached page data. Several buttons depend on
 * a gate or on what the platform offers, and are wired here once in onReady.
 */
import type { Button } from '../../../../framework/ui/widgets/button'
import { NoticeView } from '../../../boot/notices/noticeView'
import { getPlatConstant } from '../../../boot/platforms/registry'
import { funOpen } from '../../../core/gates/funOpen'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { cachedRequest } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getTitleImage } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { setShownInLayout } from '../../../core/view/layout'
import { TitleModel } from '../../../models/title/titleModel'
import { Gender } from '../../../shared/avatar'
import { FunKey } from '../../../shared/funKey'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { UIOpen } from '../../../ui/views/uiOpen'
import { fillPlayerHeader } from '../playerHeader'
import { ExchangeCodeBox } from '../settings/exchangeCodeBox'
import { SetPanel } from '../settings/setPanel'
import { PlayerPage } from './playerPage'

/**
 * Stands in when the user's title is 0 or not set.
 */
const plainTitle = 100_000

/** The own page, with all that concerns the account. */
export class MyInfoDataView extends PlayerPage {
  declare btn_image: Button
  declare btn_title: BadgeButton
  declare btn_choose: Button
  declare btn_duihuanma: Button
  declare btn_set: Button
  declare btn_notice: Button
  declare btn_user: Button

  /**
   * Makes the inherited methods read the viewer's half of the page data.
   */
  protected override readonly whose = 'my'

  constructor() {
    super()
    this.skinName = 'GrpPersonalDataSkin'
  }

  override onReady(): void {
    super.onReady()
    this.showHeader()
    // Title and face can change while the page is open, so the header is drawn again from the
    // current fields.
    this.on('fight_myinfo_change', this.showHeader, this)
    this.tap(this.btn_image, changeFace)
    this.btn_title.tip.funName = '称号'
    this.tap(this.btn_title, () => {
      // The gate is asked again at the tap, apart from the binding below that governs whether the
      // button is seen.
      if (FunUnlockManager.i.isOpen(FunKey.title, true)) void OpenModule.openTitle()
    })
    this.tap(this.btn_choose, leaveForServers)
    this.tap(this.btn_duihuanma, () => UIOpen.openBox(new ExchangeCodeBox()))
    this.tap(this.btn_set, () => UIOpen.openBox(new SetPanel()))
    this.tap(this.btn_notice, showNotices)
    const openAccount = getPlatConstant('showAccountCenter')
    // A platform need not have an account centre; without one the button is not shown, and the
    // optional call in the tap does nothing.
    setShownInLayout(this.btn_user, !!openAccount)
    this.tap(this.btn_user, () => openAccount?.())
    this.disposeArr.push(
      FunUnlockManager.i.bindVisible(FunKey.title, this.btn_title),
      funOpen.watch('exchange', this.btn_duihuanma),
      funOpen.watch('notice1', this.btn_notice),
    )
  }

  /** As it is now: the page's own data came before any change of face. */
  private showHeader(): void {
    const user = getUserField()
    fillPlayerHeader(this, user)
    const worn = TitleModel.getById(user.title || plainTitle)
    // Only a user with a group above 0 gets a title picture; for the others an earlier picture is
    // cleared.
    this.img_title.source = user.group > 0 ? getTitleImage(worn?.cId) : ''
  }
}

function changeFace(): void {
  console.log('捏脸')
  // Read at the tap and not when the page opens, so a second change starts from the face chosen in
  // the first.
  const { sex, group, skin } = getUserField()
  // Both faces come from the same skin and differ only in gender, so the face view has one ready
  // for either choice.
  const faceOf = (gender: Gender) => skin.with(0, gender)
  void OpenModule.openFace({
    initialize: false,
    changeMode: true,
    grade: sex,
    group,
    male: faceOf(Gender.male),
    female: faceOf(Gender.female),
  })
}

async function showNotices(): Promise<void> {
  // The view waits for the notices; if the request throws, it is not opened.
  await cachedRequest('u.i', 'Notice.inGame', () => true)
  await NoticeView.show(true)
}

async function leaveForServers(): Promise<void> {
  const answer = await screens.confirm({ text: 'main@selectServerTip' })
  // Any answer but 'yes' leaves the player where he is, and so does a platform that has no way
  // back to the login scene.
  if (answer === 'yes') getPlatConstant('backLoginScene')?.()
}
