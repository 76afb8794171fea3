import type { GuideRow } from '../../shared/tables'

const speakers: Record<string, number> = { '': 0, 我: -1, 阿萝: 34 }

/** One tale, from a new player's first picture to the first fight of his own. A line without a name is told. */
const plots: Record<number, string> = {
  // On the way up: 0 to 5 by the brook, with the name asked for after 3; 6 to 12 before the fight.
  1: `
那年深秋，断云崖的枫叶红得像一场大火。
溪边躺着一个人，怀里抱着一只旧包袱，怎么也不肯松手。
阿萝|喂，醒醒！再睡下去，狼可不讲规矩。
我|……这是哪里？
阿萝|{name}？好名字。我叫阿萝，走镖的。
阿萝|听，崖上有剑声！六大门派今日围攻厉天行。走，看看去。
断云崖顶，六派高手已将一人围在当中。
那人一笑，满山的剑都在鞘里发抖。
阿萝|他就是厉天行……别出声。
我|六个打一个，他为什么还在笑？
阿萝|因为二十年来，没有人让他拔过第二剑。
“《山河谱》就在这里。”厉天行缓缓抬头，“谁来取？”
我|阿萝，退后。他看见我们了。`,
  // After the fight, and awake in the city from the fifth on. The fourth has no picture of its own.
  2: `
血光散尽，六派高手倒了一地。出卖他们的，竟是自己人。
剑锋落下，一道人影挡在了你身前。
阿萝|山下有援军！抓紧我，跳！
风声灌满双耳，断云崖越来越远。
阿萝|{name}，你总算醒了。这里是襄阳，江湖人歇脚的地方。
我|那些前辈……往我的包袱里塞了什么？
阿萝|六派的入门功夫。他们信你，你就别辜负。`,
  // The last three once the bundle is found.
  3: `
阿萝|糟了，你的包袱不见了！
我|方才进城时还在肩上。
阿萝|街角那个地痞一直盯着你看，八成是他顺走的。
我|我去找他。
阿萝|别急，他嫌里头没有银子，随手扔在街边了。
阿萝|看，就在那儿！快去捡起来。
我|东西都在，一本册子也没少。
阿萝|那是前辈们拼死护下来的，快打开看看。
我|好。`,
  4: `
阿萝|六本武学，正好一派一本。先学会，才谈得上行侠。
我|便从今日练起。`,
  7: `
阿萝|那地痞又回来了，还想抢你的包袱！
我|来得正好，拿他试试新学的功夫。`,
}

const rows = Object.entries(plots).map(([id, lines]): GuideRow => {
  const plot = lines
    .trim()
    .split('\n')
    .map((line) => {
      const [text = '', speaker = ''] = line.split('|').reverse()
      return { text, t: speakers[speaker]! }
    })
  return { id: Number(id), plot }
})

export default Object.fromEntries(rows.map((row) => [row.id, row]))
