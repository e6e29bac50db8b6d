// These packages bring no types, and those of react-native have left this module out.
declare module 'react-native-web/dist/exports/InteractionManager' {
  const InteractionManager: { setDeadline(milliseconds: number): void };
  export default InteractionManager;
}

declare module 'react-native-web/dist/exports/createElement' {
  /** An element of the browser's own, with the styles and test ids of the kit. */
  export default function createElement(name: string, props: object): import('react').ReactElement;
}
