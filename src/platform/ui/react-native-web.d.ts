// react-native-web contains no types of its own, and the types of react-native lack these two modules.
declare module 'react-native-web/dist/exports/InteractionManager' {
  const InteractionManager: { setDeadline(milliseconds: number): void };
  export default InteractionManager;
}

declare module 'react-native-web/dist/exports/createElement' {
  /** Creates a DOM element that supports React Native's styles and test ids. */
  export default function createElement(name: string, props: object): import('react').ReactElement;
}
