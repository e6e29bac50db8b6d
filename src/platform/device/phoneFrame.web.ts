import { UIManager } from 'react-native';

// In a wide browser window, the app has the size of a phone. The page's `body` is the phone: because of its `transform`,
// windows that cover the whole screen stay inside.
const style = document.createElement('style');
style.textContent = `
  @media (min-width: 600px) and (min-aspect-ratio: 1) {
    html { display: flex; background: #E8E8E8 }
    body { width: 390px; max-height: 844px; margin: auto; background: #FFFFFF; transform: translate(0) }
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
