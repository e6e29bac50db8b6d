import { Component } from 'react';
import type { GestureResponderEvent } from '@/platform/ui';

/**
 * A base class for touchables of other libraries. Subclasses render the button, and pass presses to `handleOnPress`.
 */
export class TouchableDelay<
  Props extends { onPress?: (event: GestureResponderEvent) => void },
> extends Component<Props> {
  handleOnPress = (event: GestureResponderEvent) => this.props.onPress?.(event);

  override render() {
    return null;
  }
}
