/*
 * Fills two columns of like parts, one for each ultimate, from levels, price and player settings.
 * refreshView does the drawing through showSkill and showStep and is run again after converted
 * experience, a changed reminder or a visit to the step view. refreshTalentExp is for the moment
 * the player arrives: it starts the movies once and refreshes the experience bar. Parts are looked
 * up by name with the kind in it, so the skin has to keep these names for both columns.
 */
import { Event } from '../../../../engine/events/event'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { getPositionTitle } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import { addDisposableListener } from '../../../core/util/disposables'
import { setQualityColor, setStatusColor } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { setHtmlText } from '../../../core/view/richText'
import type { UltimateKind } from '../../../models/newWuxue/jueXueRules'
import { ULTIMATE_POWER } from '../../../shared/fight'
import { PropId } from '../../../shared/propIds'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { closed } from '../../../ui/growth/closed'
import { LivePage } from '../../../ui/views/livePage'
import { UIOpen } from '../../../ui/views/uiOpen'
import { ExpBar } from '../meridians/expBar'
import { JuexueLevelUpView } from './juexueLevelUpView'
import { showUltimate } from './ultimateMovies'
import { gradeOf, infoOf, isTaught, levelOf, levelText, priceOf, speedText, TOP_LEVEL } from './ultimateTexts'

/**
 * These words are also parts of names: atk leads to lvup_check_atk in the skin and to atkJuexueRed
 * in the settings.
 */
const kinds = ['atk', 'def'] as const
/** In the player's settings: whether a possible step shows a badge. */
const remind = { on: 1, off: 2 }
const UNLEARNT = 0xe9dcc0
const settingOf = (kind: UltimateKind) => `${kind}JuexueRed`

/** The sect's two ultimates: one strikes, the other protects. */
export class JuexueView extends LivePage {
  declare pro: ProgressBar & { lbl_type: Label }
  declare grp_tianfuTip: Group
  declare lbl_tip: Label
  /**
   * Made in onReady, so refreshTalentExp must not be called before that.
   */
  private exp!: ExpBar
  /**
   * Set when the movies start and not reset, so later visits do not add them a second time.
   */
  private isMoving = false

  constructor() {
    super()
    this.skinName = 'FullJuexueSkin'
  }

  override onReady(): void {
    this.exp = new ExpBar(this, {
      kind: 'uniqueSkillExp',
      route: 'cdn.i',
      hint: 'wuxue@uniqueExpTip',
      // Given as a function so that the bar can read the current amount; a player without the
      // field has 0.
      held: () => getUserField('cardSkillExp') ?? 0,
      converted: () => this.refreshView(),
    })
    for (const kind of kinds) {
      const check = this.part<CheckBox>('lvup_check', kind)
      this.disposeArr.push(
        addDisposableListener(check, Event.CHANGE, () => this.setReminder(kind, check.selected)),
      )
      // Both buttons lead to the same view. showStep shows just one of them at a time: the step,
      // or a preview while it is barred.
      for (const button of ['btn_level_up', 'btn_view'])
        this.tap(this.part<Button>(button, kind), () => this.openStep(kind))
    }
    this.on('user_anger_change', this.refreshLater, this)
    this.refreshView()
  }

  refreshView(): void {
    // Without a sect there are no ultimates to look up, and before the skin is set there are no
    // labels to write to.
    if (!getUserField('group') || !this.isSetSkin) return
    for (const kind of kinds) {
      this.showSkill(kind)
      this.showStep(kind)
    }
  }

  /** Whenever the player comes here. */
  refreshTalentExp(): void {
    this.showMovies()
    this.exp.refresh()
  }

  protected override refresh(): void {
    this.refreshView()
  }

  /** Not before somebody looks: most open the panel for their books. */
  private showMovies(): void {
    // The sect is checked before the mark is set, so a player who joins one later still gets the
    // movies on the next visit.
    if (this.isMoving || !getUserField('group')) return
    this.isMoving = true
    for (const kind of kinds) showUltimate(kind, this.part<Group>('ani', kind), this)
  }

  /** Both columns have the same parts. */
  private part<T>(name: string, kind: UltimateKind): T {
    return this.getView(`${name}_${kind}`)
  }

  private write(kind: UltimateKind, row: number, markup: string): void {
    const label: Label = this.getView(`lbl_${kind}_${row}`)
    label.text = ''
    setHtmlText(label, markup)
  }

  private showSkill(kind: UltimateKind): void {
    const level = levelOf(kind)
    const info = infoOf(kind, level, true)
    const { conf, map } = info
    // The attack fills rows 1 to 3. The defence has only its reduction in row 1, and rows 2 and 3
    // are not written for it.
    if (kind === 'atk') {
      this.write(kind, 1, `${conf.hurt}%`)
      this.write(kind, 2, speedText(info))
      this.write(kind, 3, tr('wuxue@times', { v: conf.times }))
    } else this.write(kind, 1, `${conf.reduce}%`)
    this.write(kind, 4, withToken('sec', conf.duration!, map.durationAdd))
    this.write(kind, 5, withToken('release', 1, map.releaseAdd))
    // If ULTIMATE_POWER were 1000 and map.power 800, the row would name 800 as needed and 200 as
    // saved. With nothing saved the bare number is shown.
    const saved = ULTIMATE_POWER - map.power
    this.write(kind, 6, saved > 0 ? tr('wuxue@angerAdd', { need: map.power, add: saved }) : String(map.power))
    const [name, grade] = [this.part<Label>('lbl_name', kind), this.part<Label>('lbl_level', kind)]
    name.text = info.name
    grade.text = levelText(level)
    for (const label of [name, grade]) {
      setQualityColor(label, gradeOf(level))
      // The grey of the lowest grade would drown in the glow above.
      if (!level) label.textColor = UNLEARNT
    }
  }

  /** The button for the next step, what that costs, and what it waits for. */
  private showStep(kind: UltimateKind): void {
    const level = levelOf(kind)
    const isTop = level >= TOP_LEVEL
    const { cost, has } = priceOf(kind)
    const label = this.part<Label>('lbl_cost', kind)
    const icon = this.part<Image>('item', kind)
    icon.source = getItemIcon(PropId.juexueLvUp)
    this.part<Group>('g', kind).visible = cost > 0
    label.text = `${has}/${cost}`
    setStatusColor(label, has >= cost)

    const check = this.part<CheckBox>('lvup_check', kind)
    // A player who has never touched the box counts as wanting the reminder. This has to be set
    // before the badge below, which reads check.selected.
    check.selected = getGameSetValue(settingOf(kind), remind.on) === remind.on
    check.visible = !isTop
    const button = this.part<BadgeButton>('btn_level_up', kind)
    button.enabled = !isTop
    if (isTop) button.label = 'main@xslMaxLv'
    else button.label = level ? 'wuxue@btnTip2' : 'wuxue@btnTip3'
    // The badge needs a further level, enough material and the ticked box: 30/20 shows it, 30/40
    // does not.
    button.tip.visible = !isTop && has >= cost && check.selected

    // The top counts as open, so a finished ultimate keeps its disabled button and does not offer
    // a preview.
    const isOpen = isTop || isTaught(level)
    const preview = this.part<Button>('btn_view', kind)
    button.visible = isOpen
    preview.visible = !isOpen
    preview.label = 'wuxue@btnTip5'
    // The cost label is about to carry a condition instead of a price, and the material's icon
    // would not fit beside that.
    setShownInLayout(icon, isOpen)
    if (isOpen) return
    const { group, sex } = getUserField()
    // Overwrites the price with the position the next grade asks for: an ultimate of grade 3 names
    // the title of position 4.
    label.text = tr('wuxue@tupoTip', { cond: getPositionTitle(group, sex, gradeOf(level) + 1) })
    setStatusColor(label, false)
  }

  private setReminder(kind: UltimateKind, wanted: boolean): void {
    // Stored before the event goes out, so listeners that read the setting find the new choice.
    setGameSetValue(settingOf(kind), wanted ? remind.on : remind.off)
    put('wuxue_juexue_select_tip')
    this.refreshView()
  }

  private async openStep(kind: UltimateKind): Promise<void> {
    const box = UIOpen.openBox(new JuexueLevelUpView(), kind)
    // Waits for the view to close, since several steps can be taken in it. The page may have been
    // left meanwhile, which isEnter rules out before redrawing.
    await closed(box)
    if (box.isLvUp && this.isEnter) this.refreshView()
  }
}

/** Marks what the worn token adds. */
function withToken(text: 'sec' | 'release', own: number, add: number): string {
  return add > 0 ? tr(`wuxue@${text}Add`, { v: own + add, add }) : tr(`wuxue@${text}`, { v: own })
}
