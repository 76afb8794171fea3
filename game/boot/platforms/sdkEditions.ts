/*
 * Registers four platforms that differ in little more than one key, edition. The base class
 * derives the SDK script, its address and the login type from that key, so a new edition needs a
 * key in deployment.sdkScripts, a small class and a registration.
 */
import { isNative } from '../../../framework/runtime/is'
import { deployment } from '../config/deployment'
import { KemoPlatform } from './kemoPlatform'
import { regPlatform } from './registry'

/** Editions of other publishers, whose accounts have the edition's own name. */
abstract class SdkEdition extends KemoPlatform {
  protected abstract get edition(): keyof typeof deployment.sdkScripts

  override get sdkScript() {
    return deployment.sdkScripts[this.edition]
  }

  override get sdkurl(): string {
    return this.sdkScript.url
  }

  /**
   * Not derived from the edition: sorvik and shen load their own scripts but still give this name.
   */
  override get sdkName(): string {
    return 'meltor'
  }

  override get loginType(): string {
    return this.edition
  }

  override get kefuAddress(): string {
    return deployment.serviceMail.peltra
  }

  override enumNum(): number {
    return 0
  }
}

class MeltorPlatform extends SdkEdition {
  protected get edition() {
    return 'meltor' as const
  }
}

class FallunPlatform extends SdkEdition {
  protected get edition() {
    return 'fallun' as const
  }

  override get sdkName(): string {
    // Both names have a block of their own in sdkConfig.
    return isNative() ? 'fallunnative' : 'fallun'
  }
}

class SorvikPlatform extends SdkEdition {
  protected get edition() {
    return 'sorvik' as const
  }
}

class ShenPlatform extends SdkEdition {
  protected get edition() {
    return 'shen' as const
  }
}

regPlatform('meltor')(MeltorPlatform)
regPlatform('fallun')(FallunPlatform)
regPlatform('sorvik')(SorvikPlatform)
regPlatform('shen')(ShenPlatform)
