/*
 * Shows the rules of a feature in a box of text. A tapped help button is heard through
 * `common.help`, and its `extra` goes to `HelpBox.show` as the key of a row. The row's text is
 * translated first and has its placeholders filled in afterwards.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { checkRes } from '../../core/activity/activityConfigs'
import { TimeUtil } from '../../core/time/timeUtil'
import { withLoading } from '../loading/withLoading'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A help button was tapped; its `extra` names the topic. */
    'common.help': true
  }
}

interface RuleRow {
  des: string
  /** A time of the day at the server's place, which the text names. */
  hour?: number
  min?: number
  /** 1: the text names the week of the arena. */
  arena?: number
}

/** The rules of a feature. */
export class HelpBox extends UIComponent {
  declare labelDisplay: Label

  static async show(rule: string | number): Promise<void> {
    // `ruleText` reads the table without waiting, so opening the box earlier could show the
    // fallback instead of the rules.
    await withLoading(checkRes('rule_json'))
    UI.openBox(new HelpBox(), rule)
  }

  constructor() {
    super()
    this.skinName = 'CommonHelpSkin'
  }

  override onReady(rule: string | number): void {
    this.labelDisplay.text = ruleText(rule)
  }
}

export function ruleText(rule: string | number): string {
  const row = getConfig<Record<string, RuleRow> | null>('rule_json')?.[rule]
  // An absent table or row gives a text with the key in it, not an exception.
  if (!row) return `配置缺失:${rule}`
  let text = tr(row.des)
  // Compared with undefined because hour 0 is a time too; without `min` the minute is 0.
  if (row.hour !== undefined) {
    const { hour, minute } = TimeUtil.getTime(Number(row.hour), Number(row.min) || 0)
    text = text.replace('{time}', `${hour}:${minute}`)
  }
  return Number(row.arena) === 1 ? withArenaTimes(text) : text
}

const [monday, sunday] = [1, 7]

function withArenaTimes(text: string): string {
  const { hour, minute } = TimeUtil.getTime(24, 0)
  // If 22:00 to 23:59 reaches the next day, the awards get a week range; otherwise "00:00" is
  // written "24:00".
  const awards = TimeUtil.getActivityTime(22, 0, 23, 59).nextDay
    ? TimeUtil.getWeekRange(sunday, 24, 0)
    : `${hour === '00' ? '24' : hour}:${minute}`
  return text
    .replace('{start}', TimeUtil.getWeekRange(monday, 10, 0))
    .replace('{end}', TimeUtil.getWeekRange(sunday, 22, 0))
    .replace('{awdTime}', awards)
}

on('common.help', (_data: unknown, { extra }: Button) => void HelpBox.show(extra))
