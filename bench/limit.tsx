import { FlashList } from '@shopify/flash-list';
import { registerRootComponent } from 'expo';
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';

const ROWS = Array.from({ length: 10 }, (_, i) => i + 1);

/** The least that a screen of the app can cost: the list's library with ten plain rows, and ten others after a tap. */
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

registerRootComponent(Limit);
