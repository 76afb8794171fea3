/** Names and texts of dates in one language. */
export interface DateLocale {
  name: string
  /** From Sunday on. */
  weekdays: string[]
  /**
   * Where short names are left out, formatDate cuts the full ones: three letters for weekdaysShort
   * and monthsShort, two for weekdaysMin.
   */
  weekdaysShort?: string[]
  weekdaysMin?: string[]
  months: string[]
  monthsShort?: string[]
  relativeTime?: Record<RelativeKey | 'future' | 'past', string>
}

export type RelativeKey = 's' | 'm' | 'mm' | 'h' | 'hh' | 'd' | 'dd' | 'M' | 'MM' | 'y' | 'yy'

export const english: DateLocale = {
  name: 'en',
  weekdays: 'Sunday_Monday_Tuesday_Wednesday_Thursday_Friday_Saturday'.split('_'),
  months: 'January_February_March_April_May_June_July_August_September_October_November_December'.split('_'),
}

export const chinese = {
  name: 'zh-cn',
  weekdays: '星期日_星期一_星期二_星期三_星期四_星期五_星期六'.split('_'),
  weekdaysShort: '周日_周一_周二_周三_周四_周五_周六'.split('_'),
  weekdaysMin: '日_一_二_三_四_五_六'.split('_'),
  months: '一月_二月_三月_四月_五月_六月_七月_八月_九月_十月_十一月_十二月'.split('_'),
  monthsShort: '1月_2月_3月_4月_5月_6月_7月_8月_9月_10月_11月_12月'.split('_'),
  relativeTime: {
    future: '%s内',
    past: '%s前',
    s: '几秒',
    m: '1 分钟',
    mm: '%d 分钟',
    h: '1 小时',
    hh: '%d 小时',
    d: '1 天',
    dd: '%d 天',
    M: '1 个月',
    MM: '%d 个月',
    y: '1 年',
    yy: '%d 年',
  },
} satisfies DateLocale

/**
 * The keys find a language, not the name fields: Chinese answers to "cn". Languages taken in later
 * are filed under their own name.
 */
const locales = new Map<string, DateLocale>([
  ['en', english],
  ['cn', chinese],
])
/**
 * Read when a moment is built, and the fallback for unknown names.
 */
let current = 'en'

export function localeOf(name: string): DateLocale {
  return locales.get(name) ?? english
}

/** The name under which a language is known, after a new one was taken in; the current one for unknown names. */
export function knownName(locale?: string | DateLocale): string {
  // A language object replaces an earlier one filed under the same name, also for moments that
  // already use it, since they keep only the name.
  if (typeof locale === 'object') {
    locales.set(locale.name, locale)
    return locale.name
  }
  return locale !== undefined && locales.has(locale) ? locale : current
}

/**
 * Expects a name from knownName; with any other, localeOf falls back to English.
 */
export function setCurrentLocale(name: string): void {
  current = name
}
