import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { AppRegistry, Pressable, Text, View } from 'react-native';

const ROWS = Array.from({ length: 10 }, (_, i) => i + 1);

/** The least that the app's screens can cost: its list library with ten plain rows, and another ten after a tap. */
function Limit() {
  const [screen, open] = useState(1);
  return (
    <View style={{ flex: 1 }}>
      <Pressable role="tab" onPress={() => open(screen + 1)}>
        <Text>Next</Text>
      </Pressable>
      <FlashList
        key={screen}
        data={ROWS}
        renderItem={({ item }) => <Text>{`Row ${item} of ${screen}`}</Text>}
      />
    </View>
  );
}

AppRegistry.registerComponent('main', () => Limit);
if (typeof document === 'object') {
  AppRegistry.runApplication('main', { rootTag: document.getElementById('root') });
}
