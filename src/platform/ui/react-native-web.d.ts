// The package brings no types, and those of react-native have left this module out.
declare module 'react-native-web/dist/exports/InteractionManager' {
  const InteractionManager: { setDeadline(milliseconds: number): void };
  export default InteractionManager;
}
