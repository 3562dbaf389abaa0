const { existsSync } = require('node:fs');

// The files that a Firebase project gives its apps. Without them its libraries don't build, and stay out.
const withFirebase = ['google-services.json', 'GoogleService-Info.plist'].every((file) =>
  existsSync(`${__dirname}/${file}`),
);
const leftOut = { platforms: { android: null, ios: null } };

module.exports = {
  withFirebase,
  dependencies: withFirebase
    ? {}
    : Object.fromEntries(
        ['app', 'crashlytics', 'messaging', 'perf'].map((name) => [
          `@react-native-firebase/${name}`,
          leftOut,
        ]),
      ),
};
