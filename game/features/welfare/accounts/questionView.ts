/*
 * Shows the list of surveys and keeps it in step with the server. Opening the page records that
 * the surveys were looked at and announces it, then the list is drawn from the question manager.
 * Changes of the survey block redraw it, and a return to the game asks the server for a new block.
 */
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import type { List } from '../../../../framework/ui/widgets/lists'
import { OpenQuestionManager } from '../../../boot/platforms/openQuestions'
import { isReply, keepBlock, socketRequest } from '../../../core/net/requests'
import { setGameSetValue } from '../../../core/player/gameSet'
import { SpotStatEvent as spot } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { setSessionValue } from '../../../core/session/sessionValues'
import { LivePage } from '../../../ui/views/livePage'
import { setListData } from '../../../ui/widgets/listData'
import { QuestionItem } from './questionItem'

const BLOCK = 'Common.getSurveyList'

/** Questionnaires that are filled in outside the game and rewarded here. */
export class QuestionView extends LivePage {
  declare list_question: List

  constructor() {
    super()
    this.skinName = 'FullQuestionSkin'
  }

  override onReady(): void {
    this.list_question.itemRenderer = QuestionItem
    spotStat({ type: spot.wenjuanClick })
    // Stores how many surveys there were at this visit, so that a later count can be compared with
    // it.
    setGameSetValue('question_read', singleton(OpenQuestionManager).getQuestionList().length)
    setSessionValue('question_red_tap', 1)
    put('question_tap')
    // Both listeners go into the disposables and end with the page.
    cache.onCache(BLOCK, this.refreshLater, this, this.disposeArr)
    cache.onChange(BLOCK, this.refreshLater, this, this.disposeArr)
    // The player comes back from the page on which he has answered.
    this.on('activate_event', this.askAnew, this)
    this.refreshLater()
  }

  protected refresh(): void {
    setListData(this.list_question, singleton(OpenQuestionManager).getQuestionList())
  }

  /**
   * Doesn't redraw by itself: it replaces the block, and the listeners set in onReady take it from
   * there. A failed reply changes nothing.
   */
  private async askAnew(): Promise<void> {
    const reply = await socketRequest('cm.f')
    if (isReply(reply)) keepBlock(BLOCK, reply, 'cm.f')
  }
}
