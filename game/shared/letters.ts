import type { AwardRow } from './tables'

/** What the game sends a player. Its words are its own, or those of a template with what to fill in. */
export interface Mail {
  mId: number
  /** Server seconds. */
  time: number
  title?: string
  content?: string
  mtype?: number
  params?: object
  award?: AwardRow[]
  /** Its things have been taken. */
  isAw: 0 | 1
  isRe: 0 | 1
  /** Its things are only shown: they have come already. */
  btnIgnore?: 1
  /** Until when it is kept. */
  remainTime?: number
}

/** Things that wait to be taken. Until then the mail cannot be deleted. */
export const isClaimable = ({ award, isAw, btnIgnore }: Mail): boolean =>
  !!award?.length && !isAw && btnIgnore !== 1

/** An exchange of letters with one of the game's people, the oldest first. */
export interface LetterThread {
  cId: number
  /** 0 not yet opened, 1 opened, 2 the player has answered. */
  status: number
  info: { sId: number; mId: number; ts: number }[]
}

/** Words of a letter, with those that may answer it: their ids with "|" between them, "0" for none. */
export interface LetterText {
  id: number
  desc: string
  nextId: string
}

export const NO_ANSWER = '0'

/** In the order of their ids: a letter, two answers, the letter that follows both, two answers, the last letter. */
const following = ['2|3', '4', '4', '5|6', '7', '7', NO_ANSWER]

type Words = [string, string, string, string, string, string, string]

/** Who writes to players, and from which level on. "{playername}" is whoever the letter goes to. */
const writers: [cId: number, lv: number, words: Words][] = [
  [
    2,
    9,
    [
      '{playername}，见字如晤\n近来店里来了个说不清来路的客人，只喝茶，不说话，倒把你的名字念了两遍。你可认得他？',
      '不认得。他长什么模样？',
      '江湖上念我名字的人多了，随他去。',
      '那人昨夜走了，桌上留下三枚铜钱，摆成一个“等”字。我替你收着。这阵子出门，多留个心眼。',
      '多谢掌柜，改日来喝你的新茶。',
      '等就等，看谁更有耐心。',
      '新茶已经焙好，给你留了靠窗的位子。那三枚铜钱，我拿去换了瓜子，你别见怪。',
    ],
  ],
  [
    4,
    12,
    [
      '{playername}\n上回给你的金疮药可用完了？听说你又与人动手，伤处若是发青，千万不可沾酒。',
      '已经好了，姑娘的药真灵。',
      '酒已经喝了……',
      '我就知道你不会听话。新配了一味药膏，添了薄荷，不那么疼。只是缺一钱雪莲，不知何时才能配齐。',
      '我若路过雪山，便替你采一朵。',
      '姑娘保重，莫要为我熬夜。',
      '雪莲不急，人平安就好。药膏放在柜台第三格，你来了自己拿，我若在睡，别叫醒我。',
    ],
  ],
  [
    5,
    15,
    [
      '{playername}大侠台鉴\n老朽新编一回书，说的正是阁下。只是结尾拿不定主意：大侠最后是归隐山林，还是再入江湖？',
      '自然是再入江湖。',
      '归隐吧，江湖太吵。',
      '妙！昨日开讲，满堂喝彩。有位客官却说，书里少了一位红颜。依阁下看，添是不添？',
      '添上吧，免得冷清。',
      '不必，一人一剑足矣。',
      '书已讲完，赏钱收了半箩。老朽不敢独吞，都换成了酒，埋在书场后院的槐树下，阁下自取。',
    ],
  ],
  [
    8,
    18,
    [
      '{playername}，女儿红又少了一坛。有人说看见你从后门出去，我不信，所以写信来问。是你不是？',
      '是我，酒钱下回补上。',
      '冤枉！我那晚在城外。',
      '原来是猫。它醉倒在灶台上，怀里还抱着坛子盖。我错怪你了，赔你一坛，可敢来喝？',
      '有何不敢，不醉不归。',
      '酒先存着，等我办完事。',
      '坛子上写了你的名字，谁也不许动。那只猫如今见了酒坛就绕道走。',
    ],
  ],
  [
    416,
    22,
    [
      '{playername}\n谷里的白芷开了，风一吹，满山都是你身上那种味道。你走了以后，药田里再没有人同我抢锄头。',
      '等我回来，再抢一次。',
      '锄头留给你，药别忘了浇。',
      '昨夜下雨，我梦见你站在田埂上，问我哪一株是药，哪一株是草。醒来时，天还没亮。',
      '下次我一定认得出来。',
      '梦都是反的，我记性很好。',
      '这封信里夹了一片叶子。若你认得出它是药是草，就算你出师了。',
    ],
  ],
  [
    29,
    26,
    [
      '{playername}，公事\n近来城外有人冒你的名行凶，仵作说，刀口比你的浅三分。你这几日在何处，写明白。',
      '在练武，有人可以作证。',
      '捕头若不信，我自己去抓他。',
      '人已拿住，是个仰慕你的小贼，连佩剑都照你的样子打了一把。问他为何，他说想当大侠。你看怎么判？',
      '让他去铁匠铺当三年学徒。',
      '按律法办，莫要徇私。',
      '判了。他托我带话，说三年之后要与你比一比。我替你应下了。',
    ],
  ],
]

export const letterWriters = writers.map(([cId, lv]) => ({ cId, lv }))

/** By who writes them. */
export const letterTexts: Record<number, LetterText[]> = Object.fromEntries(
  writers.map(([cId, , words]) => [
    cId,
    words.map((desc, at): LetterText => ({ id: at + 1, desc, nextId: following[at]! })),
  ]),
)
