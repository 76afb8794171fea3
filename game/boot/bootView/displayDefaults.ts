import { Label } from '../../../framework/ui/widgets/labels'

/** Texts are bold unless their skin says otherwise. */
export function installDisplayDefaults(): void {
  Label.beforeText = (label) => {
    if (!label.noBold) label.bold = true
  }
}
