/*
 * Leads the player through two fading pictures, then four questions, then a summary, and sends the
 * answers. Taps on the scene drive the pictures through `goOn`; after that `ask` and `answer` take
 * turns until enough answers are held. Their number decides what comes next, so `answers` is the
 * one record of progress through the questions. Only a tap on a ready summary reaches `submit`.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { UIElement } from '../../../engine/ui/uiElement'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { playStoryVoice, stopStoryVoice } from '../../core/audio/sounds'
import { isReply, singly, socketRequest } from '../../core/net/requests'
import { LoginStatEvent } from '../../core/report/statEvents'
import { spotStat, statEvent } from '../../core/report/statReport'
import { uploadLog } from '../../core/report/uploadLog'
import { BornSummary, QuestionPage } from './questionPage'

const questions = 4
const fadeMs = 1000

const speak = (chapter: number) => playStoryVoice(`begin_story_${chapter}_mp3`)

/** The story's beginning in two pictures, four questions about the player's past, and what the answers bring. */
export class BornScene extends UIComponent {
  declare grp_story_1: Group
  declare grp_story_2: Group
  declare img_text_1: UIElement
  declare img_text_2: UIElement
  declare grp_page: Group
  declare img_tip: UIElement

  /** The server knows the answers. */
  isDone = false

  private story = 1
  private isFaded = false
  /** Numbers of the chosen answers, from 1 on. */
  private readonly answers: number[] = []
  private page: QuestionPage | BornSummary | null = null
  private loading: Promise<unknown> = Promise.resolve()

  constructor() {
    super()
    this.skinName = 'BornSceneSkin'
  }

  override onReady(): void {
    this.answers.length = 0
    // `allSettled` doesn't reject, so the questions still come when one of these fails to load.
    this.loading = Promise.allSettled([resources.loadGroup('choice1'), resources.load('btn_green_png')])
    this.img_tip.visible = true
    this.tell(1)
    this.tap(this, this.goOn, this)
    statEvent({ type: LoginStatEvent.enterBorn })
  }

  override onExit(): void {
    for (const text of [this.img_text_1, this.img_text_2]) removeTweens(text)
    stopStoryVoice()
    resources.destroy('choice1')
  }

  private get text(): UIElement {
    return this.story === 1 ? this.img_text_1 : this.img_text_2
  }

  private tell(story: number): void {
    // Set first, because `text` picks its picture by it.
    this.story = story
    this.grp_story_1.visible = story === 1
    this.grp_story_2.visible = story === 2
    this.isFaded = false
    this.text.alpha = 0
    tween(this.text)
      .to({ alpha: 1 }, fadeMs)
      .call(() => {
        this.isFaded = true
      })
  }

  private goOn(): void {
    if (this.page) {
      if (this.page instanceof BornSummary && this.page.isReady) this.submit()
    } else if (!this.isFaded) {
      // Removing the tween also drops its final call, so the flag must be set by hand.
      removeTweens(this.text)
      this.text.alpha = 1
      this.isFaded = true
    } else if (this.story === 1) {
      speak(1)
      this.tell(2)
    } else this.ask()
  }

  /** The next question, or after the last one what all answers bring. */
  private readonly ask = singly(async () => {
    // Whoever taps quickly would see bare pages.
    await this.loading
    if (!this.isEnter) return
    const number = this.answers.length + 1
    // Question 1 speaks chapter 2, and the summary, as number 5, speaks chapter 6; chapter 1
    // belongs to the second picture.
    speak(number + 1)
    this.grp_story_1.visible = this.grp_story_2.visible = this.img_tip.visible = false
    this.grp_page.removeChildren()
    this.page =
      number > questions
        ? new BornSummary(this.answers)
        : new QuestionPage(number, (button) => this.answer(number, button))
    this.page.percentWidth = this.page.percentHeight = 100
    this.grp_page.addChild(this.page)
  })

  private answer(question: number, button: number): void {
    // A question counts only while it is the next one due: with one answer held, a second tap on
    // question 1 compares 1 with 0 and is dropped.
    if (this.answers.length !== question - 1) return
    const choices = getConfig('born_json', question)!.ans
    let choice = choices[button - 1]
    if (!choice) {
      void uploadLog(`===非法id:${button}idx${question}length:${this.answers.length}`)
      choice = choices[0]!
    }
    if (choice.ckStat) spotStat({ type: choice.ckStat })
    if (choice.pyStat) statEvent({ type: choice.pyStat })
    // Taken from the choice and not from the button: button 9 of 3 falls back to the first choice
    // and is stored as 1.
    this.answers.push(choices.indexOf(choice) + 1)
    this.ask()
  }

  private readonly submit = singly(async () => {
    // Turns answers into pairs of question number and the chosen row's `id`: if the first answer
    // is 2, question 1 sends the id of its second choice.
    const ids = this.answers.map((answer, at) => [
      at + 1,
      getConfig('born_json', at + 1)!.ans[answer - 1]!.id,
    ])
    if (!isReply(await socketRequest('u.z', { choose: Object.fromEntries(ids) })) || !this.isEnter) return
    console.log('=====选身份Ok=====')
    // Set before the removal, so that whatever runs on closing can tell a finished scene from one
    // that was left.
    this.isDone = true
    UI.remove(this)
    statEvent({ type: LoginStatEvent.afterBorn })
  })
}
