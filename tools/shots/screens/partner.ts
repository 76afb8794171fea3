/*
 * Shows the partner feature: its main panel, the boxes about one partner and the stages of an
 * outing with her. The function open does the common work: it grows a player, opens the feature,
 * then loads a view's module in the page and shows it in the way that view allows. The helper wait
 * lengthens steps whose view needs more time, and strangers taps on to the second tab.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { goGrown, tapPart } from '../player'
import type { Screen } from '../screen'

const features = '/game/features/partner'

/** Somebody who has met three partners, with things for them in the bag; then a view of the feature. */
const open =
  (name: string, path: string, view: string, ...args: unknown[]) =>
  async (page: Page): Promise<void> => {
    // Twelve of each of the four ids, then three of 60001, which is the same item and number that
    // `outing` passes to the cooking box.
    const items: [number, number][] = [
      ...([937, 938, 963, 936] as const).map((id): [number, number] => [id, 12]),
      [60001, 3],
    ]
    await goGrown(page, name, 60, { items, set: { vip: 2 } })
    await openWindow(page, 'openPartner')
    await page.waitForTimeout(4000)
    // The callback runs in the page, so modules are loaded there and the path, view name and
    // arguments come in as plain data.
    await page.evaluate(
      async ([path, view, args]) => {
        const load = (from: string) => import(/* @vite-ignore */ from)
        const { UI } = await load('/framework/ui/ui.ts')
        const { UIOpen } = await load('/game/ui/views/uiOpen.ts')
        const { PartnerModel } = await load('/game/models/partner/partnerModel.ts')
        // The export is picked by its name, which must therefore match the class in the module at
        // `path`.
        const { [view as string]: View } = await load(path as string)
        // The cards would be gone before the picture is taken.
        if (view === 'PartnerInviteRoulette') View.prototype.flash = () => {}
        // A model lives only in the page and cannot be sent there, so the word 'her' stands for it
        // and is exchanged here for partner 1001. Other arguments, such as a bare id, pass
        // unchanged.
        const values = (args as unknown[]).map((arg) => (arg === 'her' ? PartnerModel.get(1001) : arg))
        // A class without a static `show` is built from the values and opened as a box. The others
        // are shown with the values and an empty callback after them, except the main panel:
        // `openPartner` may have brought it up already, so it is shown only if it is not there.
        if (!View.show) UIOpen.openBox(new View(...values))
        else if (view !== 'PartnerMainPanel') View.show(...values, () => {})
        else if (!UI.hasUIComponent(View)) View.show()
      },
      [features + path, view, args] as const,
    )
    await page.waitForTimeout(1500)
  }

/** Who is still to be met. */
const strangers = async (page: Page): Promise<void> => {
  await open('mutian', '/list/partnerMainPanel.ts', 'PartnerMainPanel')(page)
  await tapPart(page, 'tab_partner.1')
}

const outing = { npc: 1001, propId: 60001, num: 3, time: 5400 }
/**
 * The extra time comes on top of the 1500 that open waits itself: 4000 for the cards makes 5500
 * after the view is shown.
 */
const wait =
  (steps: (page: Page) => Promise<void>, ms: number) =>
  async (page: Page): Promise<void> => {
    await steps(page)
    await page.waitForTimeout(ms)
  }

export const screens: Screen[] = [
  {
    name: 'partner',
    shows: 'PartnerMainPanel',
    steps: open('zhangwuji', '/list/partnerMainPanel.ts', 'PartnerMainPanel'),
  },
  { name: 'partner-strangers', shows: 'PartnerMainPanel', steps: strangers },
  {
    name: 'partner-her',
    shows: 'PartnerLvup',
    steps: open('zhaomin', '/detail/partnerLvup.ts', 'PartnerLvup', 'her'),
  },
  {
    name: 'partner-gifts',
    shows: 'PartnerGiftBox',
    steps: open('xiaozhao', '/detail/partnerGiftBox.ts', 'PartnerGiftBox', 1001),
  },
  {
    name: 'partner-notes',
    shows: 'PartnerExchangeBox',
    steps: open('zhouzhiruo', '/detail/partnerExchangeBox.ts', 'PartnerExchangeBox', 1001),
  },
  {
    name: 'partner-invite',
    shows: 'PartnerInviteChoose',
    steps: open('yinli', '/outing/partnerInviteChoose.ts', 'PartnerInviteChoose', 1001),
  },
  {
    name: 'partner-cards',
    shows: 'PartnerInviteRoulette',
    steps: wait(open('xiexun', '/outing/partnerInviteRoulette.ts', 'PartnerInviteRoulette', 1002), 4000),
  },
  {
    name: 'partner-talk',
    shows: 'PartnerInviteTalkView',
    steps: open('yangxiao', '/outing/partnerInviteTalkView.ts', 'PartnerInviteTalkView', 1001),
  },
  {
    name: 'partner-near',
    shows: 'PartnerInviteShowView',
    steps: open('fanyao', '/outing/partnerInviteShowView.ts', 'PartnerInviteShowView', 1001),
  },
  {
    name: 'partner-seen',
    shows: 'PartnerInviteShowView',
    steps: wait(open('weiyixiao', '/outing/partnerInviteShowView.ts', 'PartnerInviteShowView', 1003), 6000),
  },
  {
    name: 'partner-dish',
    shows: 'PartnerCookingBox',
    steps: open('jixiaofu', '/outing/partnerCookingBox.ts', 'PartnerCookingBox', outing),
  },
]
