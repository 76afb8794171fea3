export interface ProjectDescriptor {
  name: string
  icon: string
  /** "serverId", "name", "userId", "location" and "vip" prefill a message to the customer service. */
  getPlayerData(field: string): string
}

export let project: ProjectDescriptor = { name: '', icon: '', getPlayerData: () => '' }

export function setup(descriptor: ProjectDescriptor): void {
  project = descriptor
}
