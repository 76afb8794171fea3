/*
 * Drives a Playwright page to a person's info panel and to the boxes and comparisons that lead on
 * from it. The exported list pairs a screen's name and the view it shows with steps to run. Those
 * steps come from onPage, which opens the panel at level 42, waits for it and then taps parts in
 * turn; compare builds on onPage by putting the contrast button, and perhaps a row's detail
 * button, before further taps.
 */
import type { Page } from 'playwright'
import { waitForView } from '../inGame'
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/** What a tap is meant for must have come, however busy the machine. */
async function hasOpened(page: Page, view: string): Promise<void> {
  // The wait for the view has no fixed length here; the second after it is extra time for the view
  // to settle.
  await waitForView(page, view)
  await page.waitForTimeout(1000)
}

/** The first disciple of Wudang: the tables have people of all sects. */
const master = 12

/**
 * A `player` of 0 counts as none, because the test below is for truth: the opener then gets an
 * empty list and shows the player's own page. Screens that tap something there pass 0 merely to
 * reach the `taps`.
 */
const onPage =
  (name: string, player?: number, ...taps: string[]) =>
  async (page: Page) => {
    await openGrown(name, 'openMyInfo', 42, player ? [player] : [])(page)
    await hasOpened(page, 'OtherPersonPanel')
    // The taps must run one after another, since a later part may exist only once an earlier tap
    // has opened its page, as `btn_exp` follows the details tab.
    for (const part of taps) await tapPart(page, part, 1800)
  }

const details = 'tab_personaldate.1'

/** Beside the first disciple of Wudang, by one kind of strength. */
const compare = (name: string, row?: number, ...taps: string[]) =>
  onPage(
    name,
    master,
    'btn_contrast',
    ...(row === undefined ? [] : [`list_contrast_all.${row}.btn_detail`]),
    ...taps,
  )
/**
 * Rows of the contrast list, counted from 0. As 0 is a real row, compare tests for undefined and
 * not for truth: `arts` gives `list_contrast_all.0.btn_detail`, while no row at all stays on the
 * contrast panel.
 */
const [arts, weapon, equipment, companions, role, pills, treasures] = [0, 1, 2, 3, 4, 5, 6]

export const screens: Screen[] = [
  { name: 'info-own', shows: 'OtherPersonPanel', steps: onPage('zhangqing') },
  { name: 'info-arts', shows: 'OtherPersonPanel', steps: onPage('sunerniang', 0, 'tab.1') },
  { name: 'info-treasures', shows: 'OtherPersonPanel', steps: onPage('shixiu', 0, 'tab.2') },
  { name: 'info-details', shows: 'OtherPersonPanel', steps: onPage('yangxiong', 0, details) },
  { name: 'info-other', shows: 'OtherPersonPanel', steps: onPage('xiezhen', master) },
  { name: 'info-settings', shows: 'SetPanel', steps: onPage('xiebao', 0, 'btn_set') },
  { name: 'info-exp', shows: 'ExpBonusBox', steps: onPage('mengkang', 0, details, 'btn_exp') },
  { name: 'info-notices', shows: 'NoticeView', steps: onPage('houjian', 0, 'btn_notice') },
  { name: 'info-contrast', shows: 'DataContrastPanel', steps: compare('wanglun') },
  { name: 'info-contrast-arts', shows: 'DataContrastPanel', steps: compare('zhufu', arts) },
  { name: 'info-contrast-weapon', shows: 'DataContrastPanel', steps: compare('caifu', weapon) },
  { name: 'info-contrast-equipment', shows: 'DataContrastPanel', steps: compare('caiqing', equipment) },
  { name: 'info-contrast-gems', shows: 'DataContrastPanel', steps: compare('lili', equipment, 'tab.1') },
  { name: 'info-contrast-companions', shows: 'DataContrastPanel', steps: compare('liyun', companions) },
  { name: 'info-contrast-role', shows: 'DataContrastPanel', steps: compare('jiaoting', role) },
  { name: 'info-contrast-pills', shows: 'DataContrastPanel', steps: compare('shiyong', pills) },
  { name: 'info-contrast-treasures', shows: 'DataContrastPanel', steps: compare('yanpoxi', treasures) },
  { name: 'info-code', shows: 'ExchangeCodeBox', steps: onPage('dongping', 0, 'btn_duihuanma') },
]
