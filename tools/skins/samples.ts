/** What a view's code would put into its skin. */
export interface Sample {
  /**
   * Becomes the view's data before the skin is set, whereas parts are filled in once the skin
   * stands.
   */
  data?: unknown
  /**
   * Keyed by the path from the view to a part, with dots to reach inside one, as in
   * "serviceBtn.servicePoint". The inner record holds the properties to assign. An array under
   * dataProvider is wrapped in an ArrayCollection on the page; other values are assigned as they
   * are. A path that leads nowhere makes the page throw, so a part renamed in a skin has to be
   * renamed here too.
   */
  parts?: Record<string, Record<string, unknown>>
  /** Parts of a list's rows, by the list's name. */
  rows?: Record<string, Record<string, Record<string, unknown>>[]>
}

/**
 * Calls row with 0 up to count - 1 and collects the results. Lists often need no more than empty
 * objects: many(3, () => ({})) makes a list build three rows, and what these show then comes from
 * the sample's rows.
 */
const many = (count: number, row: (i: number) => object) => Array.from({ length: count }, (_, i) => row(i))
/**
 * Used as it is by LoginSceneSkin, while LoginSceneEngSkin spreads these parts and puts in its own
 * bg and logo. Spreading replaces a part as a whole, so a further property given to bg or logo
 * here would not reach the English scene.
 */
const login: Sample = {
  parts: {
    bg: { source: 'bg_login_jpg' },
    logo: { source: 'icon_logo_png' },
    refreshNode: { visible: false },
    'serviceBtn.servicePoint': { source: 'login_icon_state1_png' },
    serviceBtn: { label: '江湖26区·云梦泽' },
    btn_user: { visible: true },
    copyrightText: { text: 'common@copyright' },
  },
}
/**
 * Empty items for the lists of both notice skins; they only decide that there are three rows.
 */
const notices = many(3, () => ({}))
/**
 * A single sample for three notices: the page takes i % 1, which is 0 for each row, so all of them
 * show this text. NoticeViewSkin spreads the first entry and adds a time and a picture, so that
 * entry has to stay.
 */
const noticeRows = [
  {
    lbl_title: { text: '江湖初开' },
    lbl_desc: {
      text: '各位侠士：\n江湖已经开启，襄阳城中英雄相会，与各位仗剑同行。\n首日登录即可在包袱中领取元宝三百、玄铁二十。',
    },
  },
]

/**
 * One row of an attribute list. The key goes into the picture's name, so "atk" asks for
 * icon_atk_png, and the colour is used for name and value alike. PanelLevelUpJingjieSkin calls it
 * with one colour for the values before the level and another for those after it.
 */
const attribute = (key: string, name: string, value: string, textColor: number) => ({
  img_icon: { source: `icon_${key}_png` },
  lbl_icon_name: { text: name, textColor },
  lbl_icon_num: { text: value, textColor },
})

/**
 * One row of the activity list, where "tomb" asks for img_loopactivity_tomb_png. The further parts
 * are spread last, so an img_bg among them would win over this one. Inside this function "shown"
 * means the parameter, not the constant below.
 */
const eventRow = (picture: string, shown: Record<string, Record<string, unknown>>) => ({
  img_bg: { source: `img_loopactivity_${picture}_png` },
  ...shown,
})
/**
 * Shared by several parts of the activity rows, which is fine as long as it is only read; a change
 * to it would reach all of them.
 */
const shown = { visible: true }

/**
 * The key is the skin's name: it finds the skin on the page and names the picture file. Without
 * names on the command line, pictures are taken of all entries in this order, so an empty sample
 * is still of use: it puts its skin on that list. A skin that is not listed can be asked for by
 * name and is shown without values. Samples travel to the page as arguments of page.evaluate, so
 * they can hold plain data but no functions.
 */
export const SAMPLES: Record<string, Sample> = {
  PowerChangeSkin: { parts: { powerLabel: { text: '12680' }, changeLabel: { text: '+348' } } },
  SystemInfoSkin: { parts: { lbl_sys: { text: '燕青闯荡江湖，喜获寒铁重剑！', x: 120 } } },
  FullCommonActivity2Skin: {
    parts: {
      img_activity: { source: 'title_rushtop_8_png' },
      list_activity: { dataProvider: many(3, () => ({})) },
    },
    rows: {
      list_activity: [
        eventRow('crossarena', {
          icon_kuafu: shown,
          g_server: shown,
          g_other: shown,
          lbl_time: { text: '活动倒计时：2时5分' },
          lbl_server: { text: '共8个区服参与' },
        }),
        eventRow('heroland', { icon_kuafu: shown, g_over: shown }),
        eventRow('tomb', {
          img_type: { source: 'tip_loopactivity_kuafu_2_png', visible: true },
          grp_tips_server: shown,
          lbl_server_des: { text: '区服:1区、2区、3区、4区、5区、6区、7区、8区' },
        }),
      ],
    },
  },
  LoginSceneSkin: login,
  LoginSceneEngSkin: {
    parts: { ...login.parts, bg: { source: 'bg_login_eng_1_jpg' }, logo: { source: 'icon_logo_8_png' } },
  },
  HotUpdateSkin: {
    parts: {
      bg: { source: 'bg_login_jpg' },
      logo: { source: 'icon_logo_png' },
      progress: { value: 62 },
      lbl_tip_1: { text: '正在更新(126/203)' },
      lbl_tip_2: { text: '总进度:(12.50MB/20.16MB)' },
      copyrightText: { text: 'common@copyright' },
    },
  },
  ServerListPanelSkin: {
    parts: {
      tab: {
        dataProvider: ['我的区服', '推荐区服', '21-30区', '11-20区', '1-10区'].map((label) => ({ label })),
        selectedIndex: 1,
      },
      serviceList: { dataProvider: many(9, (i) => ({ i })) },
    },
    rows: {
      serviceList: [
        {
          servicePoint: { source: 'icon_service_smooth_png' },
          serviceName: { text: '江湖26区·云梦泽' },
          icon_state: { source: 'login_icon_state3_png' },
        },
        {
          servicePoint: { source: 'icon_service_hot_png' },
          serviceName: { text: '江湖25区·凤鸣山' },
          icon_state: { visible: false },
          player_name: { text: '慕容清霜' },
          player_message: { text: '36级' },
        },
      ],
    },
  },
  AccountLoginBoxSkin: { parts: { grp_zh: { visible: false }, txt_1: { text: 'xiaoxiang' } } },
  AccountRegisterBoxSkin: {},
  NoticeAllServerViewSkin: {
    parts: {
      tab: { dataProvider: many(3, () => ({})), selectedIndex: 0 },
      img_bg: { source: 'bg_notice_1_png' },
      list: { dataProvider: notices },
    },
    rows: {
      tab: [{ labelDisplay: { text: '更新公告' } }, { labelDisplay: { text: '七夕佳期' } }],
      list: noticeRows,
    },
  },
  NoticeViewSkin: {
    parts: {
      scrl_gg: { visible: false },
      scrl_act: { visible: true },
      list0: { dataProvider: notices },
      tab: { dataProvider: many(2, () => ({})), selectedIndex: 1 },
    },
    rows: {
      list0: [
        {
          ...noticeRows[0],
          lbl_time: { text: '每日 12:00 - 22:00' },
          img_bg: { source: 'bg_notice_1_jpg' },
        },
      ],
      tab: [{ labelDisplay: { text: '告示' } }, { labelDisplay: { text: '活动' } }],
    },
  },
  GameConfirmSkin: {
    data: {
      title: '提示',
      showClose: true,
      no: '取 消',
      yes: '确 定',
      showNo: true,
      showYes: true,
      showButtonGroup: true,
    },
    parts: { textLabel: { text: '网络连接错误，是否重新连接?' } },
  },
  CommonUnlockSkin: { parts: { lbl_name: { text: '华山论剑' }, lbl_desc: { text: '天下英雄，谁是第一' } } },
  PanelLevelUpJingjieSkin: {
    parts: {
      img_title: { source: 'tip_level_up_png' },
      lbl_previous_1: { text: '29' },
      lbl_now_1: { text: '30' },
      list_last: { dataProvider: many(3, () => ({})) },
      list_next: { dataProvider: many(3, () => ({})) },
      list: { dataProvider: many(3, () => ({})) },
    },
    rows: {
      list_last: [
        attribute('atk', '攻击', '1280', 0xfff8e8),
        attribute('def', '防御', '640', 0xfff8e8),
        attribute('hp', '血量', '9600', 0xfff8e8),
      ],
      list_next: [
        attribute('atk', '攻击', '1360', 0x58b431),
        attribute('def', '防御', '680', 0x58b431),
        attribute('hp', '血量', '9980', 0x58b431),
      ],
      list: [
        {
          img_bg: { source: 'box_bg_2_png' },
          img_icon: { source: 'item_101_png' },
          lbl_num: { text: '3500' },
        },
        { img_bg: { source: 'box_bg_6_png' }, img_icon: { source: 'item_102_png' }, lbl_num: { text: '20' } },
        { img_bg: { source: 'box_bg_3_png' }, img_icon: { source: 'item_175_png' }, lbl_num: { text: '30' } },
      ],
    },
  },
  KillerUpSkin: {},
  CommonBottomFightSkin: {
    parts: { progress_exp: { value: 60 }, list_des: { dataProvider: many(4, () => ({})) } },
    rows: { list_des: [{ lbl_des: { text: '你使出惊涛十二掌，对黑风寨主造成1280点伤害。' } }] },
  },
  PanelGooglePlaySkin: {},
  GameHelpSkin: {},
  InteractiveBoxSkin: {},
  MoreGamesSkin: {
    parts: {
      tryGameList: { dataProvider: many(4, () => ({})) },
      likeGameList: { dataProvider: many(5, () => ({})) },
    },
    rows: {
      tryGameList: [
        { icon: { source: 'item_136_png' }, nameLabel: { text: '金兰传' }, awardNumLabel: { text: '50' } },
      ],
      likeGameList: [{ img: { source: 'item_137_png' }, nameLabel: { text: '大漠行' } }],
    },
  },
  CommonPlayerHeadSkin: {
    parts: {
      grp_role: {
        parts: {
          f2_1: 's_c_male_2_2_1_png',
          body: 'male_group_2_1_body_png',
          f5: 's_male_5_1_png',
          f1: 's_male_1_1_png',
          f8: 's_male_8_1_png',
          f2: 's_c_male_2_2_png',
          f3: 's_male_3_1_png',
          f4: 's_male_4_1_png',
        },
      },
    },
  },
  WorldMapTest1Skin: {
    parts: {
      ...Object.fromEntries(
        [
          ...many(8, (i) => `bg_main_map_3_${i + 1}_png` as never),
          ...many(4, (i) => `bg_main_map_1_${i + 1}_png` as never),
          ...many(3, (i) => `bg_main_map_2_${i + 1}_png` as never),
          'bg_main_map_front_png',
        ].map((source, i) => [`lazyImg${i + 1}`, { source }]),
      ),
    },
  },
  TooltipSkin: { parts: { label: { text: '网络连接错误，是否重新连接?' } } },
}
