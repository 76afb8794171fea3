import { Component } from '../../../../framework/ui/component'

export class JuexueView extends Component {
  refreshView(): void {}
  refreshTalentExp(): void {}
}
