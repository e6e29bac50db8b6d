import { useEffect, useEffectEvent } from 'react';
import { type BoundView, navigation } from '@/platform/navigation';

/**
 * Calls the latest functions from `events` when the screen appears or disappears, or when one of its top-bar buttons is
 * pressed. If the screen is already visible when the calling component mounts, `didAppear` runs at once.
 */
export function useScreenEvents(componentId: string, events: Omit<BoundView, 'props'>): void {
  const didAppear = useEffectEvent((event: Event<'didAppear'>) => events.didAppear?.(event));
  const didDisappear = useEffectEvent((event: Event<'didDisappear'>) => events.didDisappear?.(event));
  const navigationButtonPressed = useEffectEvent((event: Event<'navigationButtonPressed'>) =>
    events.navigationButtonPressed?.(event),
  );
  useEffect(() => {
    const view: BoundView = {
      didAppear: (event) => didAppear(event),
      didDisappear: (event) => didDisappear(event),
      navigationButtonPressed: (event) => navigationButtonPressed(event),
    };
    const binding = navigation.bind(view, componentId);
    return () => binding.remove();
  }, [componentId]);
}

type Event<Name extends 'didAppear' | 'didDisappear' | 'navigationButtonPressed'> = Parameters<
  NonNullable<BoundView[Name]>
>[0];
