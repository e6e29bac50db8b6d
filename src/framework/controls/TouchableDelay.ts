import { Component } from 'react';
import type { GestureResponderEvent } from '@/platform/ui';

/** What touchables of other libraries build on: they draw, and hand their presses to `handleOnPress`. */
export class TouchableDelay<
  Props extends { onPress?: (event: GestureResponderEvent) => void },
> extends Component<Props> {
  handleOnPress = (event: GestureResponderEvent) => this.props.onPress?.(event);

  override render() {
    return null;
  }
}
