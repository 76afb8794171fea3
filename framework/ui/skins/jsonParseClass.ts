import { skinRegistry as engineSkins, Skin, type SkinClass, skinsArrived } from '../../../engine/ui/skin'
import { findClass } from '../../runtime/registry'
import { elementClass } from './elementKinds'
import type { SkinDescription } from './layoutFile'
import { mirrorOnPage } from './pageNames'
import { SkinBuilder } from './skinBuilder'
import { SkinPlan } from './skinPlan'
import { stockSkins } from './stockSkins'

/** What the page knows of compiled skins. */
export const skinRegistry = {
  /** By the path of their source. */
  paths: {} as Record<string, SkinClass>,
  styles: undefined as unknown,
  /** The stock controls' default skins. */
  skins: stockSkins,
}

type LayoutFile = Record<string, SkinDescription | Record<string, string> | null>

/** Takes in layout files and builds the skins that they describe. */
export class SkinParser {
  private plans: Map<string, SkinPlan> | null = null
  private readonly classes = new Map<string, SkinClass>()
  /** Short codes and the names that they stand for, from all files. */
  private readonly aliases = new Map<string, string>()

  setData(file: LayoutFile): void {
    const { _alias, ...skins } = file
    this.plans ??= new Map()
    for (const [name, code] of Object.entries(_alias ?? {})) this.aliases.set(String(code), name)
    for (const [name, description] of Object.entries(skins)) {
      if (!description || typeof description !== 'object') continue
      this.plans.set(name, new SkinPlan(name, description as SkinDescription, this.fullName))
      this.addClass(name, description as SkinDescription)
    }
    skinsArrived()
  }

  /** Gives a new skin its elements. Called by the constructor of every class made here. */
  create(name: string, skin: Skin): void {
    if (!this.plans) {
      console.error('The JSON skin definitions are missing: change the theme adapter so that it loads them.')
      console.error('缺少 JSON 皮肤定义：请修改主题适配器以加载皮肤文件。')
      return
    }
    const plan = this.plans.get(name)
    if (plan) new SkinBuilder(skin, plan, this.findSkin).build()
    else console.error(`There is no skin "${name}"`)
  }

  /** A skin with one of its parts, and what lies in that. For views that need few of many parts at a time. */
  createPart(name: string, id: string): Skin | undefined {
    const plan = this.plans?.get(name)
    if (!plan?.parts.includes(id)) return undefined
    const skin = new Skin()
    new SkinBuilder(skin, plan, this.findSkin).element(id)
    skin.partNames = plan.parts
    return skin
  }

  /** The full name behind a short code, else the name itself. */
  readonly fullName = (name: string): string => this.aliases.get(name) ?? name

  readonly findSkin = (name: string): SkinClass | undefined => this.classes.get(this.fullName(name))

  private addClass(name: string, description: SkinDescription): void {
    const Found = elementClass(this.fullName(String(description.$sC ?? '')))
    const Base = Found && (Found === Skin || Found.prototype instanceof Skin) ? (Found as SkinClass) : Skin
    const fill = (skin: Skin) => this.create(name, skin)
    const Made = class extends Base {
      static readonly skinName = name
      constructor() {
        super()
        fill(this)
      }
    }
    this.classes.set(name, Made)
    mirrorOnPage(name, Made)
    if (description.$path) skinRegistry.paths[description.$path] = Made
  }
}

export const JSONParseClass = new SkinParser()

engineSkins.findSkin = JSONParseClass.findSkin
engineSkins.findClass = findClass
for (const control of Object.keys(stockSkins)) engineSkins.defaults[control] = `${control}Skin`
