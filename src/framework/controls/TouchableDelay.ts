import { Component } from 'react';
import type { GestureResponderEvent } from '@/platform/ui';

/**
 * A base class for buttons that use a touchable component of another library. Subclasses override `render`, and pass
 * presses to `handleOnPress`, which calls `onPress`.
 */
export class TouchableDelay<
  Props extends { onPress?: (event: GestureResponderEvent) => void },
> extends Component<Props> {
  handleOnPress = (event: GestureResponderEvent) => this.props.onPress?.(event);

  override render() {
    return null;
  }
}
