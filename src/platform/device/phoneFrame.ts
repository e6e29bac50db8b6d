/** The place of the phone in a browser window. A real phone has no frame around it. */
export const phoneFrame = () => ({ left: 0, top: 0 });
