import type { ExpoConfig } from 'expo/config';

const config: ExpoConfig = {
  name: 'Quelvar',
  slug: 'quelvar',
  version: '1.0.0',
  platforms: ['android', 'ios', 'web'],
  web: { bundler: 'metro', output: 'single' },
};
export default config;
