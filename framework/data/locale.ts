import { capabilities } from '../../engine/host/capabilities'
import { localStorage } from '../../engine/host/storage'
import { resources } from '../../engine/resource/resourceManager'
import { getOption } from '../runtime/options'
import { platformPort } from '../runtime/platformPort'
import type { TableLanguage } from './tableReader'
import { TextMap } from './textMap'

export type LocaleType = 'zh_cn' | 'zh_hant'
export type Texts = Record<string, string>
export type TextParams = Record<string, unknown>

const storageKey = 'selectLocate'
let current: LocaleType | null = null

/** Language names also become parts of addresses, so nothing else passes. */
function knownLocale(value: unknown): LocaleType | null {
  return value === 'zh_cn' || value === 'zh_hant' ? value : null
}

export function normaliseLocale(value: string): LocaleType {
  return knownLocale(value.replace('-', '_').toLowerCase()) ?? 'zh_cn'
}

/** The language of this run: the player's choice, the launch option, the platform's answer, else simplified Chinese. */
export function getLocaleType(): LocaleType {
  current ??= chooseLocale()
  const check = platformPort.getConstant('checkLocate')
  if (check) current = knownLocale(check(current)) ?? current
  return current
}

function chooseLocale(): LocaleType {
  const stored = localStorage.getItem(storageKey)
  console.log('-----本地缓存的语言:', stored)
  if (knownLocale(stored)) return stored as LocaleType
  const option = getOption('locate')
  console.log('-----query的语言:', option)
  if (knownLocale(option)) return option
  const ask = platformPort.getConstant('getLocate')
  if (!ask) return 'zh_cn'
  const language = (capabilities.language ?? '').toLowerCase()
  console.log('-----找游戏方要语言:', language)
  const answer = ask(language)
  console.log('-----游戏方返回的语言:', answer)
  return knownLocale(answer) ?? 'zh_cn'
}

/** Takes effect at the next start: texts already taken in stay as they are. */
export function setLocale(type: LocaleType): void {
  if (type !== current) current = null
  localStorage.setItem(storageKey, type)
}

/** Fills "{name}" placeholders in one pass; what goes in is not looked at again. */
export function format<T>(text: T, params?: TextParams | string | null): T {
  if (typeof text !== 'string' || !params || typeof params !== 'object' || !text.includes('{')) return text
  return text.replace(/\{([^}]+)\}/g, (placeholder, name) =>
    Object.hasOwn(params, name) ? String(params[name]) : placeholder,
  ) as T
}

/** The texts of one language by their full keys, which every shown text and table field is looked up by. */
interface Language {
  modules: Set<string>
  texts: TextMap
}

export class Locale {
  private readonly languages = new Map<LocaleType, Language>()
  private readonly loaded = new Set<string>()

  /** Takes in a module's file for the current language. */
  async init(module: string): Promise<void> {
    const name = `locale_${module}_json`
    if (this.loaded.has(name)) return
    const file = resources.get(name) ?? (await resources.load(name))
    this.add(file)
    resources.destroy(name)
    this.loaded.add(name)
  }

  /** Texts that are there already win over the new file's. */
  add({ module, ...file }: Texts): void {
    const type = getLocaleType()
    let language = this.languages.get(type)
    if (!language) this.languages.set(type, (language = { modules: new Set(), texts: new TextMap() }))
    language.modules.add(module)
    for (const name in file) language.texts.add(`${module}@${name}`, file[name])
  }

  /** The language of this run, for whole tables. */
  get forTables(): TableLanguage {
    return { texts: this.languages.get(getLocaleType())?.texts, translate: (key) => this.tr(key) }
  }

  /** The text of a key "module@name"; `params` fills its placeholders or, as a text, stands in when there is none. */
  tr(key: unknown, params?: TextParams | string | null): any {
    if (typeof key !== 'string') {
      if (typeof key === 'number') return String(key)
      return key ? '[object]' : key
    }
    const at = key.indexOf('@')
    if (at <= 0) return format(key, params)
    const language = this.languages.get(getLocaleType())
    const text = language?.texts.get(key)
    if (text) return format(text, params)

    const fallback = typeof params === 'string' ? params : key
    const module = key.slice(0, at)
    if (key.includes('@', at + 1)) {
      console.warn("翻译文本必须为 [module].[key] 的形式，如 tr('cfg.heroName1');")
      return fallback
    }
    if (!language) return key
    if (!language.modules.has(module)) console.warn(`翻译模块 ${module} 不存在`)
    return fallback
  }
}

const locale = new Locale()

export function getLocale(): Locale {
  return locale
}

export function tr(key: string | number, params?: TextParams | string | null): string
export function tr(key: unknown, params?: TextParams | string | null): any
export function tr(key: unknown, params?: TextParams | string | null): any {
  return locale.tr(key, params)
}
