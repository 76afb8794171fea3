import type { BuiltFile } from './files'
import type { ResourceGroup } from './groups'

export async function releaseFiles(files: BuiltFile[], _groups: ResourceGroup[]): Promise<BuiltFile[]> {
  return files
}
