import { Component } from '../../../../framework/ui/component'

export class MijiView extends Component {
  show(): void {}
}
