import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { Plugin } from 'vite'

/** The game's font for running text. */
const body = createRequire(import.meta.url).resolve(
  '@expo-google-fonts/noto-serif-sc/600SemiBold/NotoSerifSC_600SemiBold.ttf',
)

/** What shows before anything could be loaded, or when nothing more can be. */
const sources = ['game/boot/entry/askRetry.ts', 'game/boot/bootView/loadSteps.ts']
const commonTexts = ['tip', 'ok', 'no', 'retry', 'close', 'netError', 'reconnect', 'disconnect']

/** Brings the few first words with the page, in a font of their own: some machines have none for them. */
export function firstWordsPlugin(): Plugin {
  let root = ''
  let font: Promise<string> | null = null
  const read = (file: string) => readFile(join(root, file), 'utf8')
  const build = async (page: string) => {
    const { default: subset } = await import('subset-font')
    const common = JSON.parse(await read('game/resource/locate/zh_cn/common.json'))
    const texts = [page, ...commonTexts.map((key) => common[key]), ...(await Promise.all(sources.map(read)))]
    const signs = new Set(texts.join('').match(/[\p{Script=Han}，。？！]/gu))
    const font = await subset(await readFile(body), [...signs].join(''), { targetFormat: 'woff2' })
    return font.toString('base64')
  }
  return {
    name: 'first-words',
    configResolved(config) {
      root = config.root
    },
    async transformIndexHtml(page) {
      const data = await (font ??= build(page))
      const children = `@font-face { font-family: FirstWords; font-weight: 600; src: url(data:font/woff2;base64,${data}) }`
      return [{ tag: 'style', children, injectTo: 'head' }]
    },
  }
}
