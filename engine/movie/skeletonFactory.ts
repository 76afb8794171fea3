import { Texture } from '../display/texture'
import { Armature } from './armature'
import type { AtlasFile, SkeletonFile } from './format'
import { Rig } from './rig'
import { Sheet } from './sheet'

/** Parsed skeletons and atlases by file name, and the figures built from them. */
export class SkeletonFactory {
  private readonly skeletons = new Map<string, Map<string, Rig>>()
  private readonly sheets = new Map<string, Sheet>()

  /** False when the file cannot be used, which is reported once. */
  parseSkeleton(data: SkeletonFile, name: string): boolean {
    try {
      if (data?.format !== 'skeleton') throw new Error('this is no skeleton file')
      const rigs = data.armatures.map((each) => new Rig(each, data.frameRate || 24))
      this.skeletons.set(name, new Map(rigs.map((rig) => [rig.name, rig])))
      return true
    } catch (error) {
      console.error(`movie "${name}" cannot be played: ${(error as Error).message}`)
      return false
    }
  }

  /** Figures that draw from a sheet of this name go over to the new one. */
  parseAtlas(data: AtlasFile, texture: Texture, name: string): void {
    const { pictures = [], width, height } = data
    const sheet = this.sheets.get(name)
    if (sheet) sheet.take(pictures, texture, width, height)
    else this.sheets.set(name, new Sheet(pictures, texture, width, height))
  }

  hasSkeleton(name: string): boolean {
    return this.skeletons.has(name)
  }

  /** The picture that the file's figures draw from. */
  textureOf(name: string): Texture | null {
    return this.sheets.get(name)?.texture ?? null
  }

  removeSkeleton(name: string): void {
    this.skeletons.delete(name)
  }

  /** The picture stays with whoever loaded it. Figures that are left draw nothing until the atlas is parsed again. */
  removeAtlas(name: string): void {
    this.sheets.get(name)?.take([], Texture.EMPTY)
  }

  /** A figure of any file; the given file is asked first. */
  build(armatureName: string, fileName = armatureName): Armature | null {
    const files = [fileName, ...this.skeletons.keys()]
    const file = files.find((each) => this.sheets.has(each) && this.skeletons.get(each)?.has(armatureName))
    return file === undefined
      ? null
      : new Armature(this.skeletons.get(file)!.get(armatureName)!, this.sheets.get(file)!, file)
  }
}
