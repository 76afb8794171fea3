import { FunKey } from '../../funKey'
import type { OpenRow } from '../../tables'
import { questAt } from '../../world/quests'
import { KITCHEN_LEVEL } from './kitchen'

/**
 * When each function opens, in the order of their numbers from 0: name, description, level, main task. A function that
 * has neither is open from the beginning. "!" before the name: it is announced in a box of its own.
 */
const lines = `
-
武学|修习各派武功，招式随心|5
任务|江湖恩怨，自有了断
封狐子|寻访隐士封狐子|24
战斗设置|安排出招的先后|8
武学商店|以心得换取秘籍||18
!大雁塔|层层挑战，步步登高|18
!药浴|浸身药汤，强健内外|36
!丹药|炼丹服药，增强体魄|15
!神兵|与你一同成长的兵刃|10
!令牌|佩戴令牌，获得加成|28
!武学抽取|翻阅残卷，偶得绝学||18
!门派|拜入名门，修习正宗|12|17
门派职位|为门派出力，步步高升|20
门派任务|为师门奔走|17
姑苏奇遇|姑苏城中的线索|30
地图|行走天下|3
历练说明|如何积累经验||2
!帮会|与志同道合者同行|22
挂机|闭关修炼，不误江湖||18
!聚义大会|与帮会兄弟共战强敌|45
装备强化|千锤百炼，方成利器|4|7
!日常历练|每日三战，收获颇丰|30
捕快|协助官府缉拿要犯|26
!奇珍图鉴|搜罗天下奇珍|10
聊天|与江湖同道交谈|2
好友|结交四方朋友|8
!红颜|江湖路远，有人同行|32
!经脉|打通经脉，真气自生|25
!华山论剑|天下英雄，谁是第一|14
大师兄挑战|向同门大师兄讨教|19
高级抽取|绝学现世，机缘难得|20
绝学抽取|一窥前人绝学|50
武林大会|群雄并起，逐鹿中原|60
商店|互通有无|5
江湖|江湖之大，何处不可去|1
公告|江湖近闻|1
药浴引导|初次药浴|36
!押镖|走镖四方，信义为先|27
巡山兄弟|与兄弟结伴巡山|29
!绝学|将武学推至化境|55
江湖大事|天下大事，尽在掌握|21
角色|查看自身修为|1
!装备|兵刃护甲，不可或缺|4
!寻宝|循图而行，必有所获|23
排行膜拜|为高手喝彩|15
门派膜拜|为同门喝彩|18
新手庇护|初入江湖，不受追杀|1
!称号|江湖人送外号|13
天赋重修|重修天赋，另辟蹊径|38
大事预告|即将到来的盛事|21
招式|编排自己的招式|11
!悬赏|揭榜拿人，领取赏金|200
行走江湖|随缘而行|10
!神兵淬炼|淬炼锋芒|42
!神兵皮肤|为神兵换上新颜|35
!宝石镶嵌|镶玉于兵，威力倍增|33
私人攻击|自行挑选对手|24
天运骰|一掷定吉凶|34
!烹饪|一饭一蔬，皆有滋味|${KITCHEN_LEVEL}
双倍历练|历练所得翻倍|30
城战预告|城池争夺即将开始|200
传讯|飞鸽传书|40
!城战|攻城略地，一展抱负|200
关卡|逐关挑战|1
功能预览|将要开启的功能|2
!江湖奇谭|没有结尾的故事|200
验兵|查验兵刃成色||15
外观速成|加快外观制作||12
拔剑|拔剑出鞘||11
拔剑外观|拔剑之姿||12
!游历|游历四方，增长见闻|32
专用一|备用功能|200
专用二|备用功能|200
剑冢|名剑埋骨之地||10
自动战斗|自行出招|12
!夜探皇城|夜入禁宫，盗取密令|51
!古墓禁地|古墓深处，机关重重|50
门派大事|门派的盛事|41
!喋血玉门关|跨服争夺玉门关|65
!华山之巅|与别处高手一较高下|62
!家园|一方小院，自在天地|8
高级寻宝|更珍贵的宝藏|47
装备寻宝|搜寻神兵利甲|40
宴席|大宴宾客|45
帮会解锁|帮会的新本领|24
黑市|黑市之后，另有洞天|56
日常入口|每日历练的入口|30
`

/** Their guides begin at a quest, so they wait for the one that somebody of their level is usually at. */
const guided = new Set([
  FunKey.position,
  FunKey.dailyBoss,
  FunKey.escort,
  FunKey.xunbao,
  FunKey.gem,
  FunKey.cooking,
  FunKey.youli,
  FunKey.autoFight,
  FunKey.tujian,
])

export const functions: Record<string, OpenRow> = Object.fromEntries(
  lines
    .trim()
    .split('\n')
    .map((line, id) => {
      const [title = '', desc = '', lv, taskId] = line.split('|')
      const announced = title.startsWith('!')
      const row: OpenRow = {
        id,
        name: title.replace('!', ''),
        desc,
        hide: announced ? 1 : 0,
        // The guide to the first draw tells of it by itself.
        guideId: announced && id !== FunKey.chouka1 ? 1 : 0,
      }
      if (lv) row.lv = Number(lv)
      if (taskId) row.taskId = Number(taskId)
      else if (guided.has(id)) row.taskId = questAt(Number(lv))
      return [id, row]
    }),
)
