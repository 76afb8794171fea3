import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { stockSkins } from '../../framework/ui/skins/stockSkins'
import { isScript } from './script'

const skinClass = /[^a-zA-Z0-9_]<e:Skin class=['"]+([^'"]+)['"]+/i

/** The skin sources below a folder, by their address from the game's root; each file name counts once. */
function listSkins(root: string): string[] {
  const names = new Set<string>()
  const walk = (folder: string): string[] =>
    readdirSync(join(root, folder), { withFileTypes: true }).flatMap((entry) => {
      const path = folder + entry.name
      if (entry.isDirectory()) return walk(`${path}/`)
      if (/\/skins\/(__old__\/)?stock|\.DS_Store/.test(path)) return []
      const name = readFileSync(join(root, path), 'utf8').match(skinClass)?.[1]
      if (!name) return []
      if (name !== entry.name.slice(0, -5)) console.log(`ClassName 与 SkinName 不一致 ${path}`)
      if (names.has(entry.name)) {
        console.log(`重名Skin ${path}`)
        return []
      }
      names.add(entry.name)
      return [path.replace('./skins/', 'resource/skins/')]
    })
  return walk('./skins/')
}

/** Writes the list of all skins and of the controls' default ones. */
export function checkThm(root: string): void {
  const theme = {
    skins: stockSkins,
    autoGenerateExmlsList: true,
    path: './default.thm.json',
    exmls: listSkins(root),
  }
  writeFileSync(join(root, 'default.thm.json'), JSON.stringify(theme))
}

if (isScript(import.meta.url)) checkThm(process.cwd())
