// React Native's preset makes this clock a mock, which returns nothing after `mockRestore`. Buttons then ignore presses.
performance.now = () => Date.now();
