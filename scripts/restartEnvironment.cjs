const http = require('node:http');
const ReactNativeEnvironment = require('jest-expo/src/preset/nativeEnvironment');

/**
 * The environment of tests that load the whole app again and again. Each of the following things would keep every
 * earlier app in memory until the test file ends, so all of them are removed after each test.
 */
module.exports = class extends ReactNativeEnvironment {
  handleTestEvent({ name }) {
    if (name !== 'test_done') return;
    // Every copy of axios adds its own listeners to the open connections.
    http.globalAgent.destroy();
    // The preset's mocks remember all their calls.
    this.moduleMocker.clearAllMocks();
    // React Redux has a global list with an entry for every copy of React.
    delete this.global[Symbol.for('react-redux-context')];
    // Jest remembers every global value that was replaced or deleted. There is no setting for this.
    this._globalProxy.leftovers = [];
  }
};
