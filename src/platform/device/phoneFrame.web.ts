import { UIManager } from 'react-native';

// In a wide browser window, the app has the size of a phone. A tall window may belong to a tablet, so the app fills it.
// The page's `body` is the phone: because of its `transform`, popups that cover the whole screen stay inside. With `clip`,
// they are also cut off at its edges while they slide in. Without an `overflow` of `html`, the browser would apply the
// one of `body` to the whole window.
const style = document.createElement('style');
style.textContent = `
  @media (min-width: 600px) and (min-aspect-ratio: 4/5) {
    html { display: flex; overflow: hidden; background: #E8E8E8 }
    body { width: 390px; max-height: 844px; margin: auto; overflow: clip; background: #FFFFFF; transform: translate(0) }
  }`;
document.head.append(style);

/** The place of the phone in the browser window. */
export const phoneFrame = () => document.body.getBoundingClientRect();

// React Native takes the size of the screen and the places of views from the browser window.
Object.defineProperties(globalThis.visualViewport, {
  width: { get: () => document.body.clientWidth },
  height: { get: () => document.body.clientHeight },
  scale: { value: 1 },
});
const { measureInWindow } = UIManager;
Object.assign(UIManager, {
  measureInWindow: (view: number, receive: (x: number, y: number, width: number, height: number) => void) =>
    measureInWindow(view, (x, y, width, height) => {
      const { left, top } = phoneFrame();
      receive(x - left, y - top, width, height);
    }),
});
