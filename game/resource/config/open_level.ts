/*
 * Adds the guided steps of the companion to the shared function rows and exports the result by
 * function id. The helpers `line`, `tap` and `area` build single steps: plain speech, a control to
 * press, and a marked region. `guides` collects them by function, and the export at the end merges
 * each list into its row.
 */
import { FunKey } from '../../shared/funKey'
import { functions } from '../../shared/growth/rows/functions'
import { type FunGuideEntry, FunGuideKind, type OpenRow } from '../../shared/tables'

/**
 * The same number as the guide's row in the table of people, which lends her the icon of 255.
 * Change both together, or her lines point at somebody else.
 */
const companion = 34

/**
 * Speech alone, tied to no control, so it needs no button name.
 */
const line = (talk: string): FunGuideEntry => ({ type: FunGuideKind.line, talk, role: companion })
/** Whoever has other plans just goes on with them. */
const tap = (btn: string, talk: string): FunGuideEntry => ({ type: FunGuideKind.control, btn, talk, ruo: 1 })
/**
 * Points at a control like `tap`, but sets `square` and leaves out `ruo`, so a step made here does
 * not carry the mark that lets the player go on with other plans.
 */
const area = (btn: string, talk: string): FunGuideEntry => ({
  type: FunGuideKind.control,
  btn,
  talk,
  square: 1,
})

/** What is shown when a function is first used. */
const guides: Partial<Record<FunKey, FunGuideEntry[]>> = {
  [FunKey.gusuTip]: [
    line('这里便是枫桥渡口。渡口上的人，有的要帮，有的要打。'),
    line('看左边的任务，点它一下，我替你指路。'),
  ],
  [FunKey.expIntro]: [
    tap('guide_grp_exp_add', '打得越多，长进越快。点这里，看看你的历练从何而来。'),
    area('guide_grp_exp_add_area', '每一样都能让你历练得更快，缺哪样就补哪样。'),
  ],
  [FunKey.autoFight]: [line('对付这些小角色，不必招招费神。点亮左下角的“自动”，身手自会应对。')],
  [FunKey.mapEnter]: [
    area('guide_slzt', '此地由谁把守，身手如何，都在这张图上。'),
    area('guide_gwjldl', '勾上“复活提醒”，首领一回来，便会有人告诉你。'),
    area('guide_gwxhtl', '取首领的战利品要花体力。体力会慢慢恢复，不必着急。'),
    tap('guide_btn_wbfight', '准备好了，就动身吧。'),
  ],
  [FunKey.equipStrength]: [
    { ...tap('guide_btn_wear', '得来的护甲别闲在行囊里。点这里，全都穿上。'), badge: '装备穿戴' },
    tap('guide_tab_strength', '兵刃要常磨。强化装备，要到这一页来。'),
    tap('guide_btn_equiplvup1', '点这里，强化身上的装备。'),
  ],
  [FunKey.arm]: [
    line('这把寒铁剑认了你，从今往后便与你一同成长。'),
    line('试剑石和战利品都能让它更利，别忘了常来看看。'),
  ],
  [FunKey.tujian]: [
    tap('guide_menu_arm', '你得过的奇珍，都记在一本册子里。它就收在神兵旁边。'),
    tap('guide_radioBtn_qizhen', '便是这本。集得越多，本事越大。'),
  ],
  [FunKey.guild]: [tap('guide_btn_guildEntrance', '独行难走远。入一个帮会，路上便有人照应。')],
  [FunKey.guildUnlock]: [
    tap('guide_btn_guildEntrance', '你已是帮中兄弟。帮会的聚义厅就在这里，得空便来走走。'),
  ],
  [FunKey.jingmai]: [
    area('guide_btn_talent_1', '周身经脉，各通一门武学。打通了，那门武学便更强。'),
    tap('guide_btn_talent_1_add', '点这里，先打通第一处。'),
  ],
  [FunKey.gem]: [area('guide_gem_hole_all', '每件装备都有这些孔，嵌上宝石，威力便大不相同。')],
  [FunKey.wuxueShop]: [area('guide_lottery_index|0', '藏书阁里的残卷，可用这些换取。')],
  [FunKey.xunbao]: [line('拿着藏宝图，跟着上面的记号走。宝物常在人迹罕至之处。')],
  [FunKey.dayanta]: [tap('guide_btn_tower_fight', '大雁塔一层比一层高，从第一层打起吧。')],
  [FunKey.position]: [area('guide_group_position_list', '办完这些事，你在门派里的职位便能升上一级。')],
  [FunKey.guaji]: [tap('guide_lgf_shouyi', '你不在时，修为也不会停。回来记得到这里领取。')],
  [FunKey.dailyBoss]: [area('guide_dailyBoss_list', '这些高手每日都在。挑一个，看看自己长进了多少。')],
  [FunKey.fate]: [area('guide_list_hongyan', '江湖路上遇见的人，多见几面，便会与你同行。')],
  [FunKey.escort]: [area('guide_escort_list', '镖局的单子都在这里。路越远，酬劳越厚。')],
  [FunKey.youli]: [
    tap('guide_btn_youli_house', '四方游历，常有奇遇。先看看这户人家。'),
    area('guide_item_youli_index1', '会在这里遇见谁，都写在这张单子上。'),
    tap('guide_youli_building_close', '想见他们，就得多出门走走。'),
    tap('guide_btn_youli_one', '点这里，这就动身吧。'),
  ],
  // A dish takes minutes: nobody has to wait for it, and what is said of it holds before and after.
  [FunKey.cooking]: [
    { type: FunGuideKind.cooked, step: 3 },
    area('guide_rect_cphy', '灶上的火候，要看这里。'),
    area('guide_rect_cplist', '每口锅里都能做一道菜。'),
    area('guide_rect_cphy', '菜要慢慢做，不必守着。'),
    area('guide_rect_cplist', '香气出来，便是菜好了，记得回来起锅。'),
    area('guide_rect_cphy', '起锅之后，又可以做下一道。'),
    line('做好的菜收在行囊里，吃下去，血量便能长上几分。'),
  ],
}

/**
 * Walks the functions, not the guides: a guide whose key has no row in `functions` never reaches
 * the table.
 */
export default Object.fromEntries(
  Object.entries(functions).map(([id, row]): [string, OpenRow] => {
    // Object keys arrive as text, hence the conversion back to a number. A row with a guide is
    // copied, so the shared row stays as it was for its other readers; one without is passed on as
    // the same object.
    const guide = guides[Number(id) as FunKey]
    return [id, guide ? { ...row, guide } : row]
  }),
)
