/*
 * Opens detail boxes and questions directly, without walking through the game to them. A generic
 * helper logs somebody in, imports a module of prepared sheets into the page, lets it grow the
 * player and calls one of its functions by name. The constants below are such calls with name and
 * function filled in; nothing runs until a screen hands them a page.
 */
import type { Page } from 'playwright'
import { goHome } from '../login'
import type { Screen } from '../screen'

/**
 * Only the type is taken from the module here, so it is never loaded in Node; its code runs in the
 * browser.
 */
type Sheet = typeof import('../sheets/details')

/** Opens a box for somebody who has what is usual at level 60. */
const forGrown =
  <Name extends keyof Sheet>(name: string, show: Name, ...args: Parameters<Sheet[Name]>) =>
  async (page: Page) => {
    // Show must be the name of an exported function, and args are checked against that function's
    // parameters. They travel to the browser, so they have to be values that Playwright can
    // serialise.
    await goHome(page, name)
    await page.evaluate(
      async ([show, args]) => {
        const source = '/tools/shots/sheets/details.ts'
        const sheet = await import(/* @vite-ignore */ source)
        // Growing comes before showing, because the boxes depend on what the player owns and
        // wears.
        sheet.growUp()
        await sheet[show](...args)
      },
      [show, args] as const,
    )
    await page.waitForTimeout(2500)
  }

/**
 * The one helper with a parameter: the same function shows different boxes, depending on the kind
 * of item behind the id.
 */
const itemDetails = (name: string, propId: number) => forGrown(name, 'showItem', propId)
const wornPiece = forGrown('dongping', 'showWornPiece')
const bagPiece = forGrown('zhangqing', 'showBagPiece')
const setGem = forGrown('yangzhi', 'showSetGem')
const weaponDeeds = forGrown('shixiu', 'showDeeds')
const chaseQuestion = forGrown('xiezhen', 'showChase')
const rules = forGrown('xiebao', 'showRules')
const pictureQuestion = forGrown('kongming', 'askWithPictures')
const ranking = forGrown('kongliang', 'showRanking')

export const screens: Screen[] = [
  { name: 'item-worn', shows: 'EquipDetailPanel', steps: wornPiece },
  { name: 'item-bag', shows: 'EquipDetailPanel', steps: bagPiece },
  { name: 'item-gem', shows: 'GemDetailPanel', steps: setGem },
  { name: 'item-costume', shows: 'FashionTipView', steps: itemDetails('suochao', 250001) },
  { name: 'item-skin', shows: 'ArmSkinTipView', steps: itemDetails('daizong', 80112) },
  { name: 'item-manual', shows: 'MijiTipView', steps: itemDetails('liutang', 1510612) },
  { name: 'item-person', shows: 'RelationshipCardBox', steps: itemDetails('lijun', 508) },
  { name: 'item-title', shows: 'TitleRushTopBox', steps: itemDetails('shijin', 100031) },
  { name: 'weapon-deeds', shows: 'ArmAchievementPanel', steps: weaponDeeds },
  { name: 'chase-question', shows: 'KillConfirmBox', steps: chaseQuestion },
  { name: 'picture-question', shows: 'ConfirmDialog', steps: pictureQuestion },
  { name: 'rules', shows: 'HelpBox', steps: rules },
  { name: 'ranking-bar', shows: 'CommonActivityRankBar', steps: ranking, isLast: true },
]
