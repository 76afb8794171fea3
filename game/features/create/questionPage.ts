/*
 * Asks a new player about the past of the hero, and shows at the end what the answers bring. A
 * question page reports the number of the tapped button, counted from 1, to the callback it was
 * made with. The summary takes such numbers in the order of the questions, giftsOf turns them into
 * rows with the help of the tables, and TalentRow draws each row.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { getRoleImage } from '../../core/view/heads'
import { setShownInLayout } from '../../core/view/layout'
import { ItemType } from '../../shared/itemKinds'
import { parsePrizes } from '../../shared/prizes'
import { randomTalent } from '../../shared/randomTalent'
import type { AwardRow } from '../../shared/tables'
import { setListData } from '../../ui/widgets/listData'
import { floatBob } from '../../ui/widgets/tweenEffects'

const firstAnswerMs = 600
/**
 * As long as the fade, which lets the last answer be fully there just when taps begin. With four
 * answers the last one starts at 600 + 3 * 300 = 1500 and ends at 1800, and 600 + 4 * 300 is 1800
 * too. Change one of the two and this no longer fits.
 */
const nextAnswerMs = 300
const fadeMs = 300

/** A question with its answers, which come one after the other and can be tapped when all are there. */
export class QuestionPage extends Component {
  declare btn_1?: Button
  declare btn_2?: Button
  declare btn_3?: Button
  declare btn_4?: Button

  constructor(
    question: number,
    private readonly answer: (button: number) => void,
  ) {
    super()
    this.skinName = `QuestionPage${question}Skin`
  }

  private get buttons(): Button[] {
    // Skins may have fewer than four buttons. The number reported for a tap is the place in this
    // list, so a skin has to fill its buttons from btn_1 on without a gap.
    return [this.btn_1, this.btn_2, this.btn_3, this.btn_4].filter((button) => !!button)
  }

  override onReady(): void {
    const { buttons } = this
    buttons.forEach((button, at) => {
      this.tap(button, () => {
        console.log(`这是点了${at + 1}`)
        this.answer(at + 1)
      })
      button.alpha = 0
      button.touchEnabled = false
      tween(button)
        .wait(firstAnswerMs + at * nextAnswerMs)
        .to({ alpha: 1 }, fadeMs)
    })
    // All buttons wake up together, so that nobody picks an early answer before having seen the
    // others. The bobbing starts here as well, once the fades are over.
    void this.delayFun(
      () => {
        for (const button of buttons) {
          button.touchEnabled = true
          this.disposeArr.push(floatBob(button))
        }
      },
      firstAnswerMs + buttons.length * nextAnswerMs,
    )
  }

  override onExit(): void {
    // A page that goes early may still have fades waiting on its buttons.
    for (const button of this.buttons) removeTweens(button)
  }
}

/**
 * Here idx is the number of the question, counted from 1.
 */
type Gift = { t: 'prop'; v: AwardRow[]; idx: number }
type Points = { t: 'talent'; v: { k: number; v: number } }

/** What a player's answers bring: things in the order of the questions, then points by talent. */
function giftsOf(answers: readonly number[], uId: number): (Gift | Points)[] {
  const gifts: Gift[] = []
  const talents = new Map<number, number>()
  // Points for the same talent add up over the questions: 2 from one answer and 3 from another
  // make 5. A talent without points still gets an entry with 0, and thereby a row.
  const add = (talent: number, points = 0) => talents.set(talent, (talents.get(talent) ?? 0) + points)
  answers.forEach((answer, at) => {
    // Rows of the table and answers both count from 1, the array ans from 0: answer 2 to the third
    // question is ans[1] of row 3. An answer of 0, or one beyond the list, fails here.
    const { reward, position, random } = getConfig('born_json', at + 1)!.ans[answer - 1]!
    if (reward) gifts.push({ t: 'prop', v: parsePrizes(reward), idx: at + 1 })
    // Keys of an object are strings. Without Number, the map would keep '3' and 3 as two talents.
    for (const [talent, points] of Object.entries(position ?? {})) add(Number(talent), points)
    const own = randomTalent(uId)
    // The answer lists points for several talents, of which just the one drawn for this player
    // counts.
    if (random) add(own, random[own])
  })
  // The map keeps the order in which talents first came up, so they are sorted by number to look
  // the same whatever was answered.
  const points = [...talents].sort(([a], [b]) => a - b)
  return [...gifts, ...points.map(([k, v]): Points => ({ t: 'talent', v: { k, v } }))]
}

/** The mother of all gifts that go to somebody else. */
const giver = 1013
const personEffects = [13, 20, 27, 48]

/**
 * One renderer for both kinds of row: a talent is text alone, a thing has its icon, its frame and
 * its amount.
 */
class TalentRow extends Item {
  declare grp_icon: UIElement
  declare img_quality: Image
  declare img_icon: Image
  declare img_head: Image
  declare lbl_name: Label

  override onDataUpdate(row: Gift | Points | null): void {
    if (!row) return
    // Set for both kinds, so that a row which showed a thing before loses its icons when it gets a
    // talent.
    setShownInLayout(this.grp_icon, row.t === 'prop')
    if (row.t === 'talent') {
      this.lbl_name.text = `${tr(getConfig('skill_talent_json', row.v.k)!.name)}+${row.v.v}`
      return
    }
    // The row has room for one thing, the first of the reward; a reward without any would fail
    // here.
    const { propId, num } = row.v[0]!
    const item = getItemRow(propId)!
    const isPerson = item.type === ItemType.autoUseLoveItem || personEffects.includes(item.effectType)
    // Both pictures are switched each time, as the row may have shown the other kind before.
    this.img_icon.visible = !isPerson
    this.img_head.visible = isPerson
    if (isPerson) this.img_head.source = getRoleImage(giver, 'head')!
    else this.img_icon.source = getItemIcon(propId)
    this.img_quality.source = `box_bg_${item.quality}_png`
    this.lbl_name.text = `${tr(item.name)}+${num}`
  }
}

/** All four answers, and what they bring. */
export class BornSummary extends Component {
  declare img_answer_1: Image
  declare img_answer_2: Image
  declare img_answer_3: Image
  declare img_answer_4: Image
  declare list: List

  /** The tap that gave the last answer must not end it all. */
  isReady = false

  constructor(private readonly answers: readonly number[]) {
    super()
    this.skinName = 'BornSummarySkin'
  }

  override onReady(): void {
    const pictures = [this.img_answer_1, this.img_answer_2, this.img_answer_3, this.img_answer_4]
    pictures.forEach((picture, at) => {
      // Answer 2 to the third question shows tip_choice_text_3_2_png.
      picture.source = `tip_choice_text_${at + 1}_${this.answers[at]}_png`
    })
    this.list.itemRenderer = TalentRow
    setListData(this.list, giftsOf(this.answers, cache.get('game_user_id')))
    void this.delayFun(() => {
      this.isReady = true
    }, 200)
  }
}
