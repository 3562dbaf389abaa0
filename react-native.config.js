const { existsSync } = require('node:fs');

// The files of a Firebase project. Without them, Firebase's libraries can't be built, and are left out.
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
