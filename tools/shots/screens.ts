/*
 * Lists the pictures to take of the game as one flat table, joining a name with launch options, a
 * page size and the function that leads to the view. The tapping and waiting are done by step
 * functions from the sibling modules; the table only chooses players, numbers and sizes for them.
 * Loading it calls the factories, such as `openBag('qinming')`, which get no page yet and return
 * the function that takes one later. Groups like `artsScreens` and `chapterScreens` are built in
 * their own modules and spread in at their place, so the order of the lines is the order of the
 * final array.
 */
import type { Page } from 'playwright'
import { artsScreens } from './arts'
import { badgesAt } from './badges'
import { openBag, openItem, openWays } from './bag'
import { fullBars, openEvents, showNews } from './bars'
import { bootQuestion, bootView, hotUpdate, longConfirm } from './boot'
import { chapterScreens } from './chapters'
import { crossMap, openCity } from './city'
import { showGood, showGoods } from './demo'
import {
  bagPiece,
  chaseQuestion,
  itemDetails,
  pictureQuestion,
  ranking,
  rules,
  setGem,
  weaponDeeds,
  wornPiece,
} from './details'
import { equipmentScreens } from './equipment'
import {
  bossResult,
  chooseBoss,
  enterMap,
  manual,
  mapTitle,
  openDrawer,
  openFighters,
  openPattern,
  overlay,
  ownDeath,
  ownSkills,
  strike,
  ultimate,
  watchDuel,
} from './fights'
import { openGrown } from './grown'
import { headStates } from './heads'
import { clouds, flyingItems, itemCells, tabs, tapTip } from './items'
import { chooseServer, goHome, openBoard, openNotices, openRegistration, openServers } from './login'
import { openPeople } from './people'
import {
  customerService,
  payWithVouchers,
  promotion,
  rewardBox,
  rotatingIcon,
  storeRating,
} from './platforms'
import { gainLevel, openFunction } from './progress'
import { claimQuest, openQuest, openQuests, openSectQuest, showIdleRewards, showRewards } from './quests'
import { openBuyBoxes, openShop } from './shops'
import { weaponScreens } from './weapon'
import { leaveFightForMap, openMapBook, openRegion, openReminders, pushed, scrollMap } from './world'

/**
 * One row of the table below. Only `name` is required, so `{ name: 'start' }` is complete: no
 * steps means that the first screen itself is the picture. The type of the same name in
 * `screen.ts` also demands `shows`, the view expected in front. An entry of that kind therefore
 * fits here by its shape, while a row from here does not fit there until it names its view.
 * Nothing in this type says which view a row should end at; only its name and steps tell that.
 */
export interface Screen {
  /**
   * By convention the feature comes first and the variant last. Here `-low` goes with 750 by 1000,
   * `-tall` with 750 by 1624 and `-wide` with 1280 by 800, but the suffix sets nothing: `size` has
   * to be given as well. The reverse does not hold, since `clouds` and `boot-update` are tall
   * without saying so. Some names are put together from data: the pair `[1510401, 620]` gives
   * `fight-manual-1510401`, so searching for the full name does not find its row.
   */
  name: string
  /** Launch options put on the page's address, such as 'pf=dev&skipGuide=1'. */
  options?: string
  /** The taps and waits that lead from the first screen to this one, in design pixels. */
  steps?: (page: Page) => Promise<void>
  /**
   * Width first, then height. Steps that tap at fixed points depend on it, so a new size may need
   * new points too. `tip-rewards` taps at y 1510 on a page 1624 high, which is 114 above the lower
   * edge; `tip-rewards-low` has only 1000 and taps at y 890, which is 110 above it. With the first
   * point the low page would be tapped below its end. A row without a size leaves the choice to
   * whoever takes the picture.
   */
  size?: [width: number, height: number]
}

/** One for each way in which their blows open, with the moment that shows it. */
const manuals = [
  ...([
    [1510401, 620],
    [1510402, 430],
    [1510602, 380],
    [1510609, 560],
  ] as const),
  ...([
    [1510612, 260],
    [1510803, 480],
    [1510804, 620],
    [1511004, 620],
  ] as const),
]

/**
 * Steps come in three forms. A function that needs nothing but the page stands by its name, like
 * `bootView`. A factory is called with its choices and returns the function, like
 * `badgesAt('xuanzan', 13)`. A function that takes more after the page is wrapped in an arrow,
 * which also keeps the defaults: `openQuests` goes to 'wuyong' when it gets the page alone. Mixing
 * up the last two would start work without a page, or hand over a promise where a function
 * belongs. The mapped rows pass their value on: sect 3 becomes `fight-ultimate-3` with
 * `ultimate(3)`.
 */
export const SCREENS: Screen[] = [
  { name: 'start' },
  { name: 'start-wide', size: [1280, 800] },
  { name: 'start-tall', size: [750, 1624] },
  { name: 'boot', steps: bootView },
  { name: 'boot-question', steps: bootQuestion },
  { name: 'boot-update', steps: hotUpdate, size: [750, 1624] },
  { name: 'confirm-long', steps: longConfirm },
  { name: 'login-notices', steps: openNotices },
  { name: 'login-register', steps: openRegistration },
  { name: 'login-scene', steps: (page) => chooseServer(page) },
  { name: 'login-servers', steps: openServers },
  { name: 'demo', options: 'demo=1', steps: showGoods },
  { name: 'demo-box', options: 'demo=1', steps: showGood },
  { name: 'home', steps: (page) => goHome(page) },
  { name: 'home-low', steps: (page) => goHome(page, 'luojun'), size: [750, 1000] },
  { name: 'home-tall', steps: (page) => goHome(page, 'xuning'), size: [750, 1624] },
  { name: 'home-full', steps: (page) => fullBars(page, 'chaogai') },
  { name: 'home-full-low', steps: (page) => fullBars(page, 'zhutong'), size: [750, 1000] },
  { name: 'home-news', steps: showNews },
  { name: 'home-events', steps: openEvents },
  { name: 'badges-13', steps: badgesAt('xuanzan', 13) },
  { name: 'badges-30', steps: badgesAt('haosiwen', 30) },
  { name: 'fight', steps: (page) => enterMap(page, 'wuyong') },
  { name: 'fight-low', steps: (page) => enterMap(page, 'shijin'), size: [750, 1000] },
  { name: 'fight-tall', steps: openDrawer, size: [750, 1624] },
  { name: 'fight-boss', steps: chooseBoss },
  { name: 'fight-list', steps: openFighters },
  { name: 'fight-blows', steps: strike },
  ...[1, 2, 3, 4, 5, 6].map((sect) => ({ name: `fight-ultimate-${sect}`, steps: ultimate(sect) })),
  { name: 'fight-skills', steps: ownSkills() },
  { name: 'fight-skills-run', steps: ownSkills(true) },
  ...manuals.map(([id, ms]) => ({ name: `fight-manual-${id}`, steps: manual(id, ms) })),
  { name: 'fight-record', steps: watchDuel },
  { name: 'fight-pattern', steps: openPattern },
  { name: 'fight-result', steps: bossResult(false) },
  { name: 'fight-ranking', steps: bossResult(true) },
  { name: 'fight-death', steps: ownDeath },
  ...(['entry', 'kill', 'chest', 'change'] as const).map((name) => ({
    name: `fight-${name}`,
    steps: overlay(name),
  })),
  { name: 'fight-title', steps: mapTitle },
  ...chapterScreens,
  { name: 'city', steps: openCity('songjiang') },
  { name: 'city-low', steps: openCity('songqing'), size: [750, 1000] },
  { name: 'city-tall', steps: openCity('tiehua'), size: [750, 1624] },
  { name: 'fight-cross', steps: crossMap },
  { name: 'notice-board', steps: openBoard },
  { name: 'level-up', steps: (page) => gainLevel(page) },
  { name: 'new-function', steps: openFunction },
  { name: 'quests', steps: (page) => openQuests(page) },
  { name: 'quest', steps: (page) => openQuest(page) },
  { name: 'quest-sect', steps: openSectQuest },
  { name: 'quest-reward', steps: claimQuest },
  { name: 'rewards', steps: showRewards },
  { name: 'rewards-idle', steps: showIdleRewards },
  { name: 'world-map', steps: scrollMap('shiqian', 13) },
  { name: 'world-map-tall', steps: scrollMap('gudasao', 29), size: [750, 1624] },
  { name: 'world-map-end', steps: scrollMap('sunxin', 43), size: [750, 1000] },
  { name: 'world-map-fight', steps: leaveFightForMap },
  { name: 'map-region', steps: openRegion },
  { name: 'map-book', steps: (page) => openMapBook(page) },
  { name: 'map-reminders', steps: openReminders },
  { name: 'bag', steps: openBag('qinming') },
  { name: 'bag-low', steps: openBag('huyanzhuo'), size: [750, 1000] },
  { name: 'bag-tall', steps: openBag('guansheng'), size: [750, 1624] },
  { name: 'bag-equipment', steps: openBag('yanqing', 0, 3) },
  { name: 'bag-making', steps: openBag('lujunyi', 1) },
  { name: 'bag-pills', steps: openBag('chaogai', 2) },
  { name: 'bag-dishes', steps: openBag('likui', 3) },
  { name: 'bag-item', steps: openItem('wangying', 3) },
  { name: 'bag-ways', steps: openWays('shixiu', 175) },
  { name: 'fight-invitation', steps: pushed('zhangqing', 'push.is', { name: '沈清霜', scene: 'main_201' }) },
  { name: 'boss-returns', steps: pushed('dongping', '2101', { type: 'main', cId: 201, bId: 137 }) },
  { name: 'bath', steps: openGrown('xuejue', 'openTeach', 60, [], { items: [[1065, 90]] }) },
  {
    name: 'titles',
    steps: openGrown('caizheng', 'openTitle', 42, [], {
      items: [
        [90011, 1],
        [90012, 1],
        [90013, 1],
        [90014, 1],
      ],
    }),
  },
  {
    name: 'title-pieces',
    steps: openGrown('shanting', 'openTitleUnlock', 42, [90002], {
      items: [
        [90014, 1],
        [90016, 1],
      ],
    }),
  },
  {
    name: 'tokens',
    steps: openGrown('huangxin', 'openToken', 42, [], {
      items: [
        [81001, 60],
        [81003, 40],
      ],
    }),
  },
  ...artsScreens,
  { name: 'item-cells', steps: itemCells },
  { name: 'item-worn', steps: wornPiece },
  { name: 'item-bag', steps: bagPiece },
  { name: 'item-gem', steps: setGem },
  { name: 'item-costume', steps: itemDetails('suochao', 250001) },
  { name: 'item-skin', steps: itemDetails('daizong', 80112) },
  { name: 'item-manual', steps: itemDetails('liutang', 1510612) },
  { name: 'item-person', steps: itemDetails('lijun', 508) },
  { name: 'item-title', steps: itemDetails('shijin', 100031) },
  ...equipmentScreens,
  ...weaponScreens,
  { name: 'treasures', steps: openGrown('hantao', 'openArm', 62, ['main', 1]) },
  { name: 'treasure', steps: openGrown('pengqi', 'openArm', 62, ['detail', 140601, 0]) },
  { name: 'treasure-growth', steps: openGrown('peixuan', 'openArm', 62, ['guide', 1]) },
  { name: 'weapon-deeds', steps: weaponDeeds },
  { name: 'chase-question', steps: chaseQuestion },
  { name: 'picture-question', steps: pictureQuestion },
  { name: 'rules', steps: rules },
  { name: 'ranking', steps: ranking },
  { name: 'flying-items', steps: flyingItems },
  { name: 'heads', steps: headStates(true) },
  { name: 'heads-whole', steps: headStates(false) },
  { name: 'people', steps: openPeople },
  { name: 'shop', steps: (page) => openShop(page, 'shien') },
  { name: 'shop-boxes', steps: openBuyBoxes },
  { name: 'shop-tall', steps: (page) => openShop(page, 'caozheng', 'furnace'), size: [750, 1624] },
  { name: 'shop-low', steps: (page) => openShop(page, 'muhong', 'brotherContract'), size: [750, 1000] },
  { name: 'tip-words', steps: (page) => tapTip(page, 'guansheng', 690, 230) },
  { name: 'tip-rewards', steps: (page) => tapTip(page, 'qinming', 70, 1510), size: [750, 1624] },
  { name: 'tip-rewards-low', steps: (page) => tapTip(page, 'huarong2', 70, 890), size: [750, 1000] },
  { name: 'tabs', steps: tabs },
  { name: 'clouds', steps: clouds, size: [750, 1624] },
  { name: 'help-game', options: 'pf=xiaoyouxi', steps: promotion('HelpGameBox') },
  { name: 'more-games', options: 'pf=xiaoyouxi', steps: promotion('RecommendGameBox') },
  { name: 'reward-box', options: 'pf=xiaoyouxi', steps: rewardBox },
  { name: 'rotating-icon', options: 'pf=xiaoyouxi', steps: rotatingIcon },
  { name: 'store-rating', options: 'pf=nuvahk&shell=android', steps: storeRating },
  { name: 'customer-service', options: 'pf=peltra&shell=android&gVer=1.2.0', steps: customerService },
  { name: 'pay-vouchers', options: 'pf=peltra', steps: payWithVouchers },
]
