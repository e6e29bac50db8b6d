import type { Page } from '@playwright/test';

type Point = { x: number; y: number };

/** Moves one or more fingers over an element, with the touch events of a real screen. */
export async function drag(page: Page, testId: string, ...fingers: [from: Point, to: Point][]) {
  const box = await page.getByTestId(testId).boundingBox();
  const screen = await page.context().newCDPSession(page);
  const steps = 10;
  for (let step = 0; step <= steps; step += 1) {
    const touchPoints = fingers.map(([from, to], id) => ({
      id,
      x: (box?.x ?? 0) + from.x + ((to.x - from.x) * step) / steps,
      y: (box?.y ?? 0) + from.y + ((to.y - from.y) * step) / steps,
    }));
    await screen.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  }
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
