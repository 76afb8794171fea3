/*
 * Draws one entry of the arena news and offers a duel with its winner. The tap handlers are set
 * once in onReady, while the texts and the head are filled anew whenever the item gets other data.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { Group } from '../../../../engine/ui/group'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { timestampFormat } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { setHtmlText } from '../../../core/view/richText'
import type { ArenaNews } from '../../../shared/arena'
import { ArenaChallenge } from '../search/arenaChallenge'
import { newsText } from './arenaLogs'

/** A quick victory; whoever has won it can be challenged. */
export class ArenaFightRecordItem extends Item {
  declare comp_head: HeadView
  declare lbl_desc: Label
  declare lbl_time: Label
  declare grp_challenge: Group
  declare btn_fight: Button

  override onReady(): void {
    // A function rather than a value: the item can be given another entry later, and a tap must
    // concern the one now shown.
    const news = () => this.data as ArenaNews
    // In these entries uId belongs to the winner, whose name is in win.
    this.tap(this.btn_fight, () => ArenaChallenge.challenge(news().uId, news().win))
    this.disposeArr.push(
      addDisposableListener(this.comp_head, TouchEvent.TAP, () => void OpenModule.openMyInfo(news().uId)),
    )
  }

  override onDataUpdate(news: ArenaNews | null): void {
    if (!news) return
    setHtmlText(this.lbl_desc, newsText(news))
    this.lbl_time.text = timestampFormat(news.time)
    setHeadView(this.comp_head, news as unknown as HeadRecord)
    // The player's own victories get no button, as he cannot challenge himself.
    this.grp_challenge.visible = news.uId !== getUserField('uId')
  }
}
